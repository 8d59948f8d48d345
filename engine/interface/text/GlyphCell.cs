namespace Engine;

/// <summary>Where a drawn glyph lies in the atlas, and how its box lies around the pen, in pixels with y up.</summary>
internal readonly record struct GlyphCell(short Page, short X, short Y, short Width, short Height, float Left, float Top, float Scale)
{
    public bool IsEmpty => Width == 0;
}
