namespace Engine;

/// <summary>
/// Identifies a rendered glyph. Size, outline and softness are in quarters of a pixel. The step is the horizontal offset within a pixel,
/// also in quarters.
/// </summary>
internal readonly record struct GlyphKey(FontFace Face, ushort Glyph, ushort Size, byte Step, byte Outline, byte Softness, bool Bold);
