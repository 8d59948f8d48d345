using System;

namespace QuenbyCore.Utility;

/// <summary>Gives a property or field a name by which timelines and expressions reach it.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class InvokableVariableAttribute(VariableAccess access, string name, string? description = null)
    : InvokableAttribute(name, description)
{
    public VariableAccess Access { get; } = access;
}
