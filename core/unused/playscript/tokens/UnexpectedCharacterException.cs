namespace QuenbyCore.PlayScript;

/// <summary>A character stands where it cannot.</summary>
public sealed class UnexpectedCharacterException(string expected, char got, int index)
    : TokenizerException($"Expected {expected} got {got}", index);
