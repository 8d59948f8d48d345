using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Gives a method without arguments and result a name by which timelines call it.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InvokableMethodAttribute(string name, string? description = null) : InvokableAttribute(name, description)
{
    private static readonly Dictionary<(Type, string?), string> KnownNames = [];

    /// <summary>The method's own name; nothing when no method carries the invokable.</summary>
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
