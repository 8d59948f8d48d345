using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>
/// Provides the serialized fields of every type. Used by all code that stores, copies or fills objects. Can be called on any thread.
/// </summary>
internal static class Fields
{
    private static readonly ConcurrentDictionary<Type, SerializedField[]> Known = new();

    /// <summary>Returns a type's serialized fields in the order of the source code, those of base classes first.</summary>
    public static SerializedField[] Of(Type type) => Known.GetOrAdd(type, static type => Find(type));

    public static object Create(Type type) => Activator.CreateInstance(type, nonPublic: true)!;

    private static SerializedField[] Find(Type type)
    {
        var found = new List<SerializedField>();
        Collect(type, found);
        return [.. found];
    }

    private static void Collect(Type type, List<SerializedField> found)
    {
        if (type.BaseType is { } above && above != typeof(object) && above != typeof(ValueType)) Collect(above, found);
        foreach (var info in type.GetFields(
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            if (SerializedField.Of(info) is { } field) found.Add(field);
    }
}
