namespace Engine;

/// <summary>A letter, its outline or shadow, or a picture, in the space of its text.</summary>
internal readonly record struct TextPiece(Texture Texture, GraphicQuad Quad, bool IsOwnColor, Color Color);
