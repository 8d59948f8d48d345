namespace Engine;

/// <summary>A glyph, with its position relative to the start of its line and the baseline.</summary>
internal readonly record struct ShapedGlyph(FontFace Face, ushort Glyph, float X, float Y, int Line);
