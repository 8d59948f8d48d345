using System;

namespace Engine;

/// <summary>Where and how a laid out text is put down: its rectangle, alignment and letters.</summary>
internal readonly record struct TextFrame(Rect Area, Alignment Alignment, float FontSize, bool Bold)
{
    /// <summary>A picture reaches so far above the baseline, and below it, in every script; in shares of the font size.</summary>
    private const float PictureAscent = 0.95f;

    private const float PictureDescent = 0.25f;

    public static float PictureHeight => PictureAscent + PictureDescent;

    /// <summary>The box of a character: as high as the font's letters, or as a picture.</summary>
    public Rect BoxOf(ShapedText shaped, in ShapedCharacter character)
    {
        var start = LineStart(shaped, character.Line);
        var (above, below) = character.IsSprite ? (PictureAscent * FontSize, PictureDescent * FontSize) : (shaped.Ascent, shaped.Descent);
        return new Rect(start.x + character.Left, start.y - below, character.Right - character.Left, above + below);
    }

    /// <summary>Where a line begins, on its baseline.</summary>
    public Vector2 LineStart(ShapedText shaped, int line)
    {
        var free = Area.width - shaped.LineWidths[Math.Min(line, shaped.LineWidths.Count - 1)];
        var x = Area.x + free * ((int)Alignment % 3) * 0.5f;
        // What the font asks for beyond its letters is shared above and below.
        var leading = (shaped.LineHeight - shaped.Ascent - shaped.Descent) * 0.5f;
        var top = Area.YMax - (Area.height - shaped.Height) * ((int)Alignment / 3) * 0.5f;
        return new Vector2(x, top - leading - shaped.Ascent - line * shaped.LineHeight);
    }
}
