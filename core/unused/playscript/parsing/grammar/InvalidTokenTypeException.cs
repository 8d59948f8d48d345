using System;

namespace QuenbyCore.PlayScript.Parsing.Grammar;

/// <summary>Thrown when a node is created with a token of an unsupported type.</summary>
public sealed class InvalidTokenTypeException(string construct, TokenType type) : Exception($"Invalid token type for {construct}: {type}");
