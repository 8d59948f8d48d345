namespace QuenbyCore.PlayScript;

/// <summary>Thrown when the text ends within a token.</summary>
public sealed class UnexpectedEndOfInputException(string expected, int index)
    : TokenizerException($"Unexpected end of input. Expected {expected}", index);
