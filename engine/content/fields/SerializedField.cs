using System;
using System.Collections;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>A serialized field of a class: a single value, an array or a list.</summary>
internal sealed class SerializedField
{
    private SerializedField(FieldInfo info, string name, FieldKind kind, Type elementType, bool mayBeAbsent)
    {
        Info = info;
        Name = name;
        Kind = kind;
        ElementType = elementType;
        MayBeAbsent = mayBeAbsent;
    }

    public FieldInfo Info { get; }
    public Type Type => Info.FieldType;

    /// <summary>The name of the field or, for a backing field, of the property.</summary>
    public string Name { get; }

    /// <summary>The kind of the value, or of each element.</summary>
    public FieldKind Kind { get; }

    /// <summary>The type of the value, or of each element.</summary>
    public Type ElementType { get; }

    public bool IsCollection => ElementType != Type;

    /// <summary>Whether the field can be null. True for references and nullable types; all other fields get an empty value.</summary>
    public bool MayBeAbsent { get; }

    /// <summary>Returns null if the field isn't serialized.</summary>
    public static SerializedField? Of(FieldInfo info)
    {
        var marked = info.IsDefined(typeof(SerializedAttribute));
        if (info.IsStatic || info.IsInitOnly || (!info.IsPublic && !marked) || info.IsDefined(typeof(NotSerializedAttribute))) return null;
        var elementType = ElementTypeOf(info.FieldType);
        var kind = KindOf(elementType);
        if (kind == FieldKind.None)
        {
            return marked
                ? throw new InvalidOperationException(
                    $"{info.DeclaringType}.{info.Name} is marked as serialised, but its type {info.FieldType} can't be stored. "
                    + "Add the attribute Serializable to this type, or use another type.")
                : null;
        }

        var nullable = !info.FieldType.IsValueType && new NullabilityInfoContext().Create(info).ReadState == NullabilityState.Nullable;
        return new SerializedField(info, NameOf(info), kind, elementType, nullable
            || (kind == FieldKind.Reference && elementType == info.FieldType));
    }

    public static FieldKind KindOf(Type type)
    {
        if (type.IsPrimitive) return type == typeof(nint) || type == typeof(nuint) ? FieldKind.None : FieldKind.Number;
        if (type == typeof(string)) return FieldKind.Text;
        if (type.IsEnum) return FieldKind.Enumeration;
        if (typeof(EngineObject).IsAssignableFrom(type)) return FieldKind.Reference;
        // Interfaces, pointers and nested arrays can't be serialized. Classes of .NET are excluded as well, because many are marked as
        // serializable for other reasons.
        if (type.IsInterface || type.IsArray || type.IsPointer) return FieldKind.None;
        if (type.Namespace is "System" || type.Namespace?.StartsWith("System.", StringComparison.Ordinal) == true
            || typeof(Delegate).IsAssignableFrom(type) || typeof(IDictionary).IsAssignableFrom(type))
            return FieldKind.None;
        if (type.IsValueType) return type.IsDefined(typeof(SerializableAttribute), inherit: false) ? FieldKind.Plain : FieldKind.None;
        return !type.IsAbstract && type.IsDefined(typeof(SerializableAttribute), inherit: false) && HasPlainConstructor(type)
            ? FieldKind.Plain : FieldKind.None;
    }

    private static Type ElementTypeOf(Type type)
    {
        if (type.IsSZArray) return type.GetElementType()!;
        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : type;
    }

    private static bool HasPlainConstructor(Type type) =>
        type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes) is not null;

    private static string NameOf(FieldInfo info) =>
        info.Name[0] == '<' ? info.Name[1..info.Name.IndexOf('>', StringComparison.Ordinal)] : info.Name;
}
