using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Marks a method without parameters and return value that timelines can call by a display name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InvokableMethodAttribute(string name, string? description = null) : InvokableAttribute(name, description)
{
    private static readonly Dictionary<(Type, string?), string> KnownNames = [];

    /// <summary>Returns the actual name of the method with the given display name, or null.</summary>
    public static string? GetMethodName(Type type, string? invokable)
    {
        if (KnownNames.TryGetValue((type, invokable), out var known)) return known;
        foreach (var method in GetMethods(type))
        {
            if (method.GetCustomAttribute<InvokableMethodAttribute>() is not { } attribute || attribute.Name != invokable) continue;
            KnownNames.Add((type, invokable), method.Name);
            return method.Name;
        }

        return null;
    }
}
