using System;

namespace QuenbyCore.Cheats;

/// <summary>Defines the name and the category of a method in the list of cheats.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class CheatAttribute : Attribute
{
    public string Category { get; set; } = "";
    public string Name { get; set; } = "";
}
