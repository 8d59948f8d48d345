using System;
using Engine;

/// <summary>
/// Keeps a text in its place in every language: letters shrink by the given steps, and in the last one the text may take
/// several lines.
/// </summary>
public sealed class TextFit : Component
{
    public static readonly float[] RowSizes = [40f, 34f, 30f];
    public static readonly float[] TitleSizes = [56f, 48f, 40f];

    public TextElement text = null!;
    public float[] sizes = RowSizes;
    public int lastLines = 2;

    /// <summary>Grows when the text takes more lines than one.</summary>
    public LayoutElement? row;

    public float rowHeight;
    public float highRowHeight;

    private string fittedText = "";
    private FontAsset? fittedFont;
    private float fittedWidth;

    /// <summary>Answers whether the text now fits; its size is then set.</summary>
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
