using System;

namespace QuenbyCore.PlayScript;

/// <summary>A value was read as something that it is not.</summary>
public sealed class PlayScriptValueInvalidCastException(PlayScriptValueType actual, PlayScriptValueType desired)
    : InvalidCastException($"Cannot convert type '{actual}' to '{desired}'")
{
    public PlayScriptValueInvalidCastException(PlayScriptValue value, PlayScriptValueType desired) : this(value.Type, desired)
    {
    }
}
