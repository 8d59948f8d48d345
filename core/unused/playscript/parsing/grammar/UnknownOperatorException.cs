namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A node was built with an operator that it does not know.</summary>
public sealed class UnknownOperatorException(Token token, string construct)
    : TokenException(token, $"Unknown operator '{token.Value}' for {construct}");
