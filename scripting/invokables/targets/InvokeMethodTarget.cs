/*
 * Calls a method on an object by turning the authored invokable name into the method's own name
 * through the inherited lookup, with one cache for all instances.
 */
using System;
using System.Collections.Generic;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>A method that authored data calls.</summary>
[Serializable]
public sealed class InvokeMethodTarget : InvokeTarget
{
    private static readonly Dictionary<(Type, string), string> TYPE_TO_INVOKABLE_MAP = [];

    public void Invoke()
    {
        var name = GetName();
        // GetName returns null when no method carries the invokable, so the call ends here.
        ArgumentException.ThrowIfNullOrEmpty(name);
        target!.InvokeVoid(name);
    }

    protected override string? GetNameCached(Type type, string invokable) => GetNameCached(type, invokable, TYPE_TO_INVOKABLE_MAP);
    protected override string? GetNameInternal(Type type, string invokable) => InvokableMethodAttribute.GetMethodName(type, invokable);
}
