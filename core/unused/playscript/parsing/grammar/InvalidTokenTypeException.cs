using System;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>A node was built with a token that it does not know.</summary>
public sealed class InvalidTokenTypeException(string construct, TokenType type) : Exception($"Invalid token type for {construct}: {type}");
