using System;

namespace QuenbyCore.Assets;

/// <summary>
/// Defaults for tools that add a start-up step to the list of steps: its position, where lower values come first, and whether the step is
/// enabled.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DefaultNicenessAttribute(int niceness) : Attribute
{
    public int Niceness { get; } = niceness;
    public bool Enabled { get; set; }
}
