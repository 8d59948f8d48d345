namespace QuenbyCore.PlayScript;

/// <summary>The text ends within a token.</summary>
public sealed class UnexpectedEndOfInputException(string expected, int index)
    : TokenizerException($"Unexpected end of input. Expected {expected}", index);
