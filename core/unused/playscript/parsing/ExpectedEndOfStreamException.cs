using System;

namespace QuenbyCore.PlayScript.Parsing;

/// <summary>Something follows after a whole expression.</summary>
public sealed class ExpectedEndOfStreamException(Token token) : Exception($"Expected end of stream. Got token-type: '{token.Type}'")
{
    /// <summary>Where in the text.</summary>
    public int StartIndex { get; } = token.StartIndex;
}
