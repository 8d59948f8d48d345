using System;

namespace QuenbyCore.PlayScript.Parsing;

/// <summary>Thrown when a complete expression is followed by further text.</summary>
public sealed class ExpectedEndOfStreamException(Token token) : Exception($"Expected end of stream. Got token-type: '{token.Type}'")
{
    /// <summary>Position in the source text.</summary>
    public int StartIndex { get; } = token.StartIndex;
}
