using System;

namespace QuenbyCore.Assets;

/// <summary>Where tools put a new step into the start-up list, lowest first, and whether it is switched on there.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DefaultNicenessAttribute(int niceness) : Attribute
{
    public int Niceness { get; } = niceness;
    public bool Enabled { get; set; }
}
