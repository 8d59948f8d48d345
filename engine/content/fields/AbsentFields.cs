using System;
using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Replaces null in the fields of components and data assets: strings, arrays, lists and plain objects are created empty, so that code
/// doesn't have to check for null.
/// </summary>
internal static class AbsentFields
{
    private static readonly ConcurrentDictionary<Type, SerializedField[]> Known = new();

    public static void Fill(object holder) => Fill(holder, null);

    private static void Fill(object holder, Path? path)
    {
        foreach (var field in FieldsOf(holder.GetType()))
        {
            var value = field.Info.GetValue(holder);
            var isPlainObject = field.Kind == FieldKind.Plain && !field.IsCollection;
            if (value is null)
            {
                // If a class has a field of its own type, the field is filled only in the outermost object, because the objects would
                // otherwise be nested endlessly.
                if (isPlainObject && Path.Holds(path, field.Type)) continue;
                value = Empty(field);
                field.Info.SetValue(holder, value);
            }

            if (isPlainObject && FieldsOf(field.Type).Length > 0 && !Path.Holds(path, field.Type)) Fill(value, new Path(field.Type, path));
        }
    }

    private static object Empty(SerializedField field)
    {
        if (field.Type == typeof(string)) return "";
        return field.Type.IsArray ? Array.CreateInstance(field.ElementType, 0) : Fields.Create(field.Type);
    }

    private static SerializedField[] FieldsOf(Type type) => Known.GetOrAdd(type, static type => Find(type));

    // Fields of structs aren't included, because structs must handle null strings themselves.
    private static SerializedField[] Find(Type type) =>
        Array.FindAll(Fields.Of(type), static field => !field.Type.IsValueType && !field.MayBeAbsent);

    /// <summary>The classes whose fields are currently being filled, innermost first.</summary>
    private sealed record Path(Type Type, Path? Outer)
    {
        public static bool Holds(Path? path, Type type)
        {
            for (; path is not null; path = path.Outer)
                if (path.Type == type) return true;
            return false;
        }
    }
}
