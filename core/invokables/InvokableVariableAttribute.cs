using System;

namespace QuenbyCore.Utility;

/// <summary>Marks a property or field that timelines and expressions can access by a display name.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class InvokableVariableAttribute(VariableAccess access, string name, string? description = null)
    : InvokableAttribute(name, description)
{
    public VariableAccess Access { get; } = access;
}
