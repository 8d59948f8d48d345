namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Thrown when a node is created with an unsupported operator.</summary>
public sealed class UnknownOperatorException(Token token, string construct)
    : TokenException(token, $"Unknown operator '{token.Value}' for {construct}");
