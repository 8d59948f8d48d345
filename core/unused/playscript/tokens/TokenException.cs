using System;

namespace QuenbyCore.PlayScript;

/// <summary>Thrown when a token is invalid at its position.</summary>
public class TokenException(Token token, string message) : Exception(message)
{
    public Token Token { get; } = token;

    /// <summary>Position in the source text.</summary>
    public int StartIndex => Token.StartIndex;
}
