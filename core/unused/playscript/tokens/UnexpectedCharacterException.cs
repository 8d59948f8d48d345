namespace QuenbyCore.PlayScript;

/// <summary>Thrown when a character is invalid at its position.</summary>
public sealed class UnexpectedCharacterException(string expected, char got, int index)
    : TokenizerException($"Expected {expected} got {got}", index);
