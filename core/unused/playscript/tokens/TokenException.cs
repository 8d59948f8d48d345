using System;

namespace QuenbyCore.PlayScript;

/// <summary>Something is wrong with a token.</summary>
public class TokenException(Token token, string message) : Exception(message)
{
    public Token Token { get; } = token;

    /// <summary>Where in the text.</summary>
    public int StartIndex => Token.StartIndex;
}
