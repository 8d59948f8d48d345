namespace QuenbyCore.PlayScript;

/// <summary>Thrown when a token has another type than expected.</summary>
public sealed class UnexpectedTokenException : TokenException
{
    public UnexpectedTokenException(TokenType expected, Token got) : this(expected.ToString(), got) => Expected = expected;

    public UnexpectedTokenException(string expected, Token got) : base(got, $"Expected token-type '{expected}' got '{got.Type}'")
    {
    }

    /// <summary>The expected type; empty if several types are valid.</summary>
    public TokenType Expected { get; }
}
