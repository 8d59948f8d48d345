using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Knows the serialised fields of every type. All that stores, copies or fills objects
/// asks here; it answers on any thread.</summary>
internal static class Fields
{
    private static readonly ConcurrentDictionary<Type, SerializedField[]> Known = new();

    /// <summary>The fields of the base classes come first; within a class they stand as written.</summary>
    public static SerializedField[] Of(Type type) => Known.GetOrAdd(type, static type => Find(type));

    /// <summary>A new object of a serialisable type, made by its constructor.</summary>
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
