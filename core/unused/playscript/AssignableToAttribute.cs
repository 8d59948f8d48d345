using System;

namespace QuenbyCore.PlayScript;

/// <summary>States the type of the values that a member takes.</summary>
public sealed class AssignableToAttribute(PlayScriptValueType type) : Attribute
{
    public PlayScriptValueType Type { get; } = type;
}
