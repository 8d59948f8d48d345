namespace Engine;

/// <summary>
/// Position of a rendered glyph in the atlas, and the glyph's box relative to its origin on the baseline. All values are in pixels, and y
/// points up.
/// </summary>
internal readonly record struct GlyphCell(short Page, short X, short Y, short Width, short Height, float Left, float Top, float Scale)
{
    public bool IsEmpty => Width == 0;
}
