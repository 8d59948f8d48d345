namespace Engine;

/// <summary>
/// What tells one drawn glyph from another. Sizes, outline and softness count in quarters of a pixel,
/// the step between two pixels in which the glyph begins in quarters too.
/// </summary>
internal readonly record struct GlyphKey(FontFace Face, ushort Glyph, ushort Size, byte Step, byte Outline, byte Softness, bool Bold);
