using System;

namespace QuenbyCore.Cheats;

/// <summary>Defines a cheat's name and category.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class CheatAttribute : Attribute
{
    public string Category { get; set; } = "";
    public string Name { get; set; } = "";
}
