using System;
using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Stores long arrays of numbers and simple structs, such as the vertices of a mesh, as binary data.</summary>
internal static class PackedArray
{
    /// <summary>Minimum number of elements. Shorter arrays are stored in readable form.</summary>
    private const int Shortest = 4;

    public static bool Suits(ICollection values, Type elementType) => values.Count >= Shortest && IsPackable(elementType);

    public static ReadOnlySpan<byte> Pack(ICollection values, Type elementType)
    {
        if (values is not Array array) values.CopyTo(array = Array.CreateInstance(elementType, values.Count), 0);
        return Bytes(array, elementType);
    }

    /// <summary>Converts binary data to an array. Returns null if its length isn't a multiple of the element size.</summary>
    public static Array? Unpack(ReadOnlySpan<byte> bytes, Type elementType)
    {
        if (bytes.Length % SizeOf(elementType) != 0) return null;
        var array = Array.CreateInstance(elementType, bytes.Length / SizeOf(elementType));
        bytes.CopyTo(Bytes(array, elementType));
        return array;
    }

    private static Span<byte> Bytes(Array array, Type elementType) =>
        MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(array), array.Length * SizeOf(elementType));

    private static int SizeOf(Type elementType) => RuntimeHelpers.SizeOf(elementType.TypeHandle);

    public static bool IsPackable(Type type) => SerializedField.KindOf(type) switch
    {
        FieldKind.Number or FieldKind.Enumeration => true,
        FieldKind.Plain when type.IsValueType =>
            ValueCopiers.IsSimple(type) && Array.TrueForAll(Fields.Of(type), static field => IsPackable(field.Type)),
        _ => false,
    };
}
