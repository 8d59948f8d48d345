using System;
using Engine;

/// <summary>
/// Fits a text into the available space in every language. The font size is reduced step by step. At the smallest size, the text can have
/// several lines.
/// </summary>
public sealed class TextFit : Component
{
    public static readonly float[] RowSizes = [40f, 34f, 30f];
    public static readonly float[] TitleSizes = [56f, 48f, 40f];

    public TextElement text = null!;
    public float[] sizes = RowSizes;
    public int lastLines = 2;

    /// <summary>Contains the text, and becomes higher if it needs more than one line.</summary>
    public LayoutElement? row;

    public float rowHeight;
    public float highRowHeight;

    private string fittedText = "";
    private FontAsset? fittedFont;
    private float fittedWidth;

    /// <summary>Sets the font size of a text and returns whether the text fits.</summary>
    public static bool Fit(TextElement text, float width, ReadOnlySpan<float> sizes, int lastLines)
    {
        text.Wrapping = false;
        for (var i = 0; i < sizes.Length; i++)
        {
            text.FontSize = sizes[i];
            if (text.PreferredWidth <= width) return true;
        }

        if (lastLines < 2) return false;
        text.Wrapping = true;
        return text.LineCount <= lastLines;
    }

    protected override void OnAfterFrame()
    {
        var width = text.Area.Rect.width;
        if (ReferenceEquals(text.Text, fittedText) && ReferenceEquals(text.Font, fittedFont) && width == fittedWidth) return;
        (fittedText, fittedFont, fittedWidth) = (text.Text, text.Font, width);
        Fit(text, width, sizes, lastLines);
        if (row.Exists()) row.PreferredHeight = text.Wrapping && text.LineCount > 1 ? highRowHeight : rowHeight;
    }
}
