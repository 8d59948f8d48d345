using System;
using System.Reflection;

namespace Engine;

/// <summary>Tells which values an assignment copies.</summary>
internal static class ValueCopiers
{
    /// <summary>Numbers, texts, and structures of nothing else; whatever holds references or objects of its own must be followed.</summary>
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
