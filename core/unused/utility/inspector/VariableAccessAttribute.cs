using System;

namespace QuenbyCore.Utility;

/// <summary>Declares what may be done with a member.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class VariableAccessAttribute(VariableAccess access) : Attribute
{
    public VariableAccess Access { get; } = access;
}
