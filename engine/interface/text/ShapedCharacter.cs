namespace Engine;

/// <summary>A character's extent in its line, in reading order; with its picture when it is one.</summary>
internal readonly record struct ShapedCharacter(float Left, float Right, int Line, Sprite? Sprite, bool IsSprite);
