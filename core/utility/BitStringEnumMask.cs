/*
 * Keeps the bits in a byte array that grows on demand through BitString, next to the name of the
 * enum type they belong to.
 */
using System;
using Engine;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>A serializable set of enum values, in which bit n represents the value n.</summary>
[Serializable]
public sealed class BitStringEnumMask
{
    [Serialized] private string enumType = "";
    [Serialized] private byte[]? value;

    /// <summary>Used by deserialization.</summary>
    public BitStringEnumMask()
    {
    }

    public BitStringEnumMask(Type type) => enumType = TypeLookup.NameOf(type);

    public byte[]? Value => value;
    /// <summary>
    /// Null if no type was set or if the stored name can't be resolved.
    /// </summary>
    public Type? EnumType => enumType.Length == 0 ? null : Type.GetType(enumType);

    /// <summary>
    /// Reading may also enlarge the array: bit 20 of a null value leads to 3 bytes.
    /// </summary>
    public bool GetBit(int index) => BitString.GetBit(ref value, index);
    public void SetBit(int index, bool isSet) => BitString.SetBit(ref value, index, isSet);
    public bool Contains(int enumValue) => GetBit(enumValue);
    public bool Contains<TEnum>(TEnum enumValue) where TEnum : struct, Enum =>
        GetBit(ReflectionUtility.SpecializeTypeUnsafe<TEnum, int>(enumValue));
}
