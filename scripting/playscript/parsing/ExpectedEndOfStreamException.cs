namespace QuenbyCore.PlayScript.Parsing;

/// <summary>Something follows after a whole expression.</summary>
public sealed class ExpectedEndOfStreamException(Token token) : TokenException(token, $"Expected end of stream. Got token-type: '{token.Type}'");
