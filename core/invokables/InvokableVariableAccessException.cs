using System;

namespace QuenbyCore.Utility;

/// <summary>Thrown when an invokable member doesn't allow the requested access.</summary>
public sealed class InvokableVariableAccessException(string? invokable, string? typeName, string access)
    : Exception($"Invokable {invokable} on type {typeName} does not have {access} access")
{
    public InvokableVariableAccessException(Type type, string? invokable, VariableAccess access)
        : this(invokable, type.FullName, access.ToString())
    {
    }
}
