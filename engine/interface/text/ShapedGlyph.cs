namespace Engine;

/// <summary>A glyph in a line of text, with its position relative to the start of the line and the baseline.</summary>
internal readonly record struct ShapedGlyph(FontFace Face, ushort Glyph, float X, float Y, int Line);
