namespace Engine;

/// <summary>The horizontal extent of a character in its line. If the character is a sprite, also contains that sprite.</summary>
internal readonly record struct ShapedCharacter(float Left, float Right, int Line, Sprite? Sprite, bool IsSprite);
