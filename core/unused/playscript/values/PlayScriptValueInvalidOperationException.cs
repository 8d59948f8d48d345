using System;

namespace QuenbyCore.PlayScript;

/// <summary>Thrown when an operator doesn't support the types of its operands.</summary>
public sealed class PlayScriptValueInvalidOperationException : InvalidOperationException
{
    public PlayScriptValueInvalidOperationException(string symbol, PlayScriptValueType left, PlayScriptValueType right)
        : base($"Can not apply operator '{symbol}' to operands '{left}' and '{right}'")
    {
    }

    public PlayScriptValueInvalidOperationException(string symbol, PlayScriptValueType operand)
        : base($"Can not apply operator '{symbol}' to operand '{operand}'")
    {
    }

    public PlayScriptValueInvalidOperationException(string symbol, PlayScriptValue left, PlayScriptValue right)
        : this(symbol, left.Type, right.Type)
    {
    }

    public PlayScriptValueInvalidOperationException(string symbol, PlayScriptValue operand) : this(symbol, operand.Type)
    {
    }
}
