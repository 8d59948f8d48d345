using System;

namespace Engine;

/// <summary>The rectangle, alignment and font settings with which a text is displayed.</summary>
internal readonly record struct TextFrame(Rect Area, Alignment Alignment, float FontSize, bool Bold)
{
    /// <summary>The height of a sprite above the baseline, as a fraction of the font size. The same in all writing systems.</summary>
    private const float PictureAscent = 0.95f;

    private const float PictureDescent = 0.25f;

    public static float PictureHeight => PictureAscent + PictureDescent;

    /// <summary>Returns the box of a character, as high as the font's letters or a sprite.</summary>
    public Rect BoxOf(ShapedText shaped, in ShapedCharacter character)
    {
        var start = LineStart(shaped, character.Line);
        var (above, below) = character.IsSprite ? (PictureAscent * FontSize, PictureDescent * FontSize) : (shaped.Ascent, shaped.Descent);
        return new Rect(start.x + character.Left, start.y - below, character.Right - character.Left, above + below);
    }

    /// <summary>Returns the position on the baseline at which a line starts.</summary>
    public Vector2 LineStart(ShapedText shaped, int line)
    {
        var free = Area.width - shaped.LineWidths[Math.Min(line, shaped.LineWidths.Count - 1)];
        var x = Area.x + free * ((int)Alignment % 3) * 0.5f;
        // Line height beyond the letters is distributed evenly above and below them.
        var leading = (shaped.LineHeight - shaped.Ascent - shaped.Descent) * 0.5f;
        var top = Area.YMax - (Area.height - shaped.Height) * ((int)Alignment / 3) * 0.5f;
        return new Vector2(x, top - leading - shaped.Ascent - line * shaped.LineHeight);
    }
}
