using System;

namespace QuenbyCore.PlayScript;

/// <summary>Thrown when a value is read as an incompatible type.</summary>
public sealed class PlayScriptValueInvalidCastException(PlayScriptValueType actual, PlayScriptValueType desired)
    : InvalidCastException($"Cannot convert type '{actual}' to '{desired}'")
{
    public PlayScriptValueInvalidCastException(PlayScriptValue value, PlayScriptValueType desired) : this(value.Type, desired)
    {
    }
}
