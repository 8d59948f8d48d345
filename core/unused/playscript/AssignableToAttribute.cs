using System;

namespace QuenbyCore.PlayScript;

/// <summary>Declares the type of values that a member accepts.</summary>
public sealed class AssignableToAttribute(PlayScriptValueType type) : Attribute
{
    public PlayScriptValueType Type { get; } = type;
}
