using System;

namespace QuenbyCore.Cheats;

/// <summary>Notes how an operation is called in the list of named cheats.</summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class CheatAttribute : Attribute
{
    public string Category { get; set; } = "";
    public string Name { get; set; } = "";
}
