namespace QuenbyCore.PlayScript;

/// <summary>A token stands where another one belongs.</summary>
public sealed class UnexpectedTokenException : TokenException
{
    public UnexpectedTokenException(TokenType expected, Token got) : this(expected.ToString(), got) => Expected = expected;

    public UnexpectedTokenException(string expected, Token got) : base(got, $"Expected token-type '{expected}' got '{got.Type}'")
    {
    }

    /// <summary>The type that belongs there; empty when several would do.</summary>
    public TokenType Expected { get; }
}
