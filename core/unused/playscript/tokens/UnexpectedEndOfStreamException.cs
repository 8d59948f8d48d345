/*
 * Reports that the tokens ran out where another was needed; it has no position, because no token
 * is left to supply one.
 */
using System;

namespace QuenbyCore.PlayScript;

/// <summary>Thrown when an expression is incomplete.</summary>
public sealed class UnexpectedEndOfStreamException(string expected = "TOKEN")
    : Exception($"Unexpected end of stream. Expected token-type '{expected}'")
{
    public UnexpectedEndOfStreamException(TokenType expected) : this(expected.ToString())
    {
    }
}
