using System;
using System.Reflection;

namespace Engine;

/// <summary>Determines which values a simple assignment can copy.</summary>
internal static class ValueCopiers
{
    /// <summary>
    /// Returns true for numbers, strings and structs that contain only such values. Other types must be copied recursively.
    /// </summary>
    public static bool IsSimple(Type type)
    {
        switch (SerializedField.KindOf(type))
        {
            case FieldKind.Number or FieldKind.Text or FieldKind.Enumeration:
                return true;
            case FieldKind.Plain when type.IsValueType:
                var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
                return fields.Length == Fields.Of(type).Length
                    && Array.TrueForAll(Fields.Of(type), static field => !field.IsCollection && IsSimple(field.Type));
            default:
                return false;
        }
    }
}
