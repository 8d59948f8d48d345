using System;

namespace QuenbyCore.PlayScript;

/// <summary>The expression ends too early.</summary>
public sealed class UnexpectedEndOfStreamException(string expected = "TOKEN")
    : Exception($"Unexpected end of stream. Expected token-type '{expected}'")
{
    public UnexpectedEndOfStreamException(TokenType expected) : this(expected.ToString())
    {
    }
}
