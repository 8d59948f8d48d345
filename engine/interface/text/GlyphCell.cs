namespace Engine;

/// <summary>
/// A rendered glyph's position in the atlas, and its box relative to its origin on the baseline, in pixels with y pointing up.
/// </summary>
internal readonly record struct GlyphCell(short Page, short X, short Y, short Width, short Height, float Left, float Top, float Scale)
{
    public bool IsEmpty => Width == 0;
}
