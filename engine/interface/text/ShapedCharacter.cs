namespace Engine;

/// <summary>The horizontal extent of a character in its line, with its sprite if it is one.</summary>
internal readonly record struct ShapedCharacter(float Left, float Right, int Line, Sprite? Sprite, bool IsSprite);
