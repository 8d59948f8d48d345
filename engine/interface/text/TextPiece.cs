namespace Engine;

/// <summary>A quad of a text, in the text's own space: a letter, its outline or shadow, or a sprite.</summary>
internal readonly record struct TextPiece(Texture Texture, GraphicQuad Quad, bool IsOwnColor, Color Color);
