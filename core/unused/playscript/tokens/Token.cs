namespace QuenbyCore.PlayScript;

/// <summary>A token of an expression with its position in the source text.</summary>
public readonly struct Token
{
    private readonly string? value;

    private Token(TokenType type, string value, int startIndex) => (Type, this.value, StartIndex) = (type, value, startIndex);

    /// <summary>Empty for the empty token.</summary>
    public string Value => value ?? "";
    public TokenType Type { get; }
    public int StartIndex { get; }

    public static Token Create(TokenType type, string value, int startIndex) => new(type, value, startIndex);
    public override string ToString() => Type.ToString();
}
