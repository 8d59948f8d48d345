namespace Engine;

/// <summary>
/// The position of a rendered glyph in the atlas, and the position of its box relative to the glyph's origin on the baseline, in pixels
/// with y pointing up.
/// </summary>
internal readonly record struct GlyphCell(short Page, short X, short Y, short Width, short Height, float Left, float Top, float Scale)
{
    public bool IsEmpty => Width == 0;
}
