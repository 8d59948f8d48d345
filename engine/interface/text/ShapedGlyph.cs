namespace Engine;

/// <summary>A letter's shape in a line: the face and glyph, and its pen position from the line's start and baseline.</summary>
internal readonly record struct ShapedGlyph(FontFace Face, ushort Glyph, float X, float Y, int Line);
