using System;

namespace QuenbyCore.Utility;

/// <summary>An invokable does not allow what was asked of it.</summary>
public sealed class InvokableVariableAccessException(string? invokable, string? typeName, string access)
    : Exception($"Invokable {invokable} on type {typeName} does not have {access} access")
{
    public InvokableVariableAccessException(Type type, string? invokable, VariableAccess access)
        : this(invokable, type.FullName, access.ToString())
    {
    }
}
