using System;

namespace QuenbyCore.Assets;

/// <summary>The position at which tools add a start-up step to the list, lowest first, and whether it is enabled there.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DefaultNicenessAttribute(int niceness) : Attribute
{
    public int Niceness { get; } = niceness;
    public bool Enabled { get; set; }
}
