using System;
using System.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Gives a method without arguments and result a name by which timelines call it.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InvokableMethodAttribute(string name, string? description = null) : InvokableAttribute(name, description)
{
    /// <summary>The method's own name; nothing when no method carries the invokable.</summary>
    public static string? GetMethodName(Type type, string? invokable)
    {
        foreach (var method in GetMethods(type))
            if (method.GetCustomAttribute<InvokableMethodAttribute>() is { } attribute && attribute.Name == invokable) return method.Name;
        return null;
    }
}
