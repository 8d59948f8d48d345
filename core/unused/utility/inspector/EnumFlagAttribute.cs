using System;

namespace QuenbyCore.Utility;

/// <summary>Lets tools edit an enum as a set of flags.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumFlagAttribute(string? enumName = null) : Attribute
{
    public readonly string? enumName = enumName;
}
