using System;

namespace QuenbyCore.Utility;

/// <summary>Tells tools to edit an enumeration as a set of flags.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagAttribute(string? enumName = null) : Attribute
{
    public readonly string? enumName = enumName;
}
