namespace Engine;

/// <summary>The position of a character: its box in the text's rectangle, and its line, counted from 0.</summary>
public readonly record struct TextCharacter(TextCharacterKind Kind, float Scale, Vector2 BottomLeft, Vector2 TopRight, int Line);
