using System;

namespace QuenbyCore.Utility;

/// <summary>A type has no invokable of this name.</summary>
public sealed class InvokableNotFoundException(string? invokable, string? typeName)
    : Exception($"Invokable {invokable} was not found on type {typeName}")
{
    public InvokableNotFoundException(string? invokable, Type type) : this(invokable, type.FullName)
    {
    }
}
