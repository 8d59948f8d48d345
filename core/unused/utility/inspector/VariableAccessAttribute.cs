using System;

namespace QuenbyCore.Utility;

/// <summary>Declares how a member may be accessed.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class VariableAccessAttribute(VariableAccess access) : Attribute
{
    public VariableAccess Access { get; } = access;
}
