using System;
using System.Collections.Generic;
using SkiaSharp;

namespace Engine;

/// <summary>Caches rendered glyphs on a few large textures (pages), once for each size in which they are displayed.</summary>
internal static class GlyphAtlas
{
    private const int PageSize = 2048;

    /// <summary>
    /// Maximum number of pages. When more are needed, all glyphs are discarded, because most of them are obsolete after a change of
    /// language or resolution.
    /// </summary>
    private const int MostPages = 6;

    /// <summary>Maximum font size in pixels. Larger glyphs are enlarged from this size.</summary>
    private const int LargestSize = 320;

    private const int WhiteSize = 4;

    /// <summary>
    /// How far the outline of a thickened letter is moved outwards, as a fraction of the font size. With a higher value, the strokes of
    /// dense characters would merge.
    /// </summary>
    private const float BoldEdge = 0.022f;

    private static readonly Dictionary<GlyphKey, GlyphCell> Cells = [];
    private static readonly Dictionary<(FontFace, ushort), SKFont> Fonts = [];
    private static readonly List<Texture2D> Pages = [];
    private static readonly SKPaint Paint = new() { Color = SKColors.Black, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private static SKBitmap? sheet;
    private static SKCanvas? canvas;
    private static int x;
    private static int y;
    private static int rowHeight;

    static GlyphAtlas() => CleanStart.Register(Forget);

    /// <summary>Changes whenever all glyphs have been discarded. Texts must then fetch their glyphs again.</summary>
    public static int Generation { get; private set; }

    public static Texture2D Page(int index) => Pages[index];

    /// <summary>
    /// A page with a white spot, with which plain areas can be drawn together with the letters on them. Null before the first glyph.
    /// </summary>
    public static Texture2D? WhitePage => Pages.Count > 0 ? Pages[0] : null;

    /// <summary>The texture coordinate of the white spot's centre, for both axes.</summary>
    public static float WhiteAt => WhiteSize * 0.5f / PageSize;

    /// <summary>Returns a glyph in the given size, and renders it if necessary.</summary>
    public static GlyphCell Get(FontFace face, ushort glyph, float pixels, float step, float outline, float softness, bool bold)
    {
        var scale = MathF.Max(1f, pixels / LargestSize);
        var key = new GlyphKey(face, glyph, Quarters(pixels / scale, ushort.MaxValue), (byte)(step * 4f),
            (byte)Quarters(outline / scale, 255), (byte)Quarters(softness / scale, 255), bold);
        if (Cells.TryGetValue(key, out var cell)) return cell;
        return Cells[key] = Draw(key, scale);
    }

    public static void Forget()
    {
        foreach (var page in Pages) page.Destroy();
        foreach (var font in Fonts.Values) font.Dispose();
        Pages.Clear();
        Cells.Clear();
        Fonts.Clear();
        x = y = rowHeight = 0;
        Generation++;
    }

    private static ushort Quarters(float pixels, int most) => (ushort)Math.Clamp((int)MathF.Round(pixels * 4f), 0, most);

    private static GlyphCell Draw(in GlyphKey key, float scale)
    {
        var font = FontOf(key);
        Span<float> widths = stackalloc float[1];
        Span<SKRect> boxes = stackalloc SKRect[1];
        font.GetGlyphWidths([key.Glyph], widths, boxes);
        var box = boxes[0];
        if (box.Width <= 0f) return default;

        // The bitmap needs a margin for the outline and the blur. The blur extends to three times its standard deviation.
        float outline = key.Outline * 0.25f + (key.Bold ? key.Size * 0.25f * BoldEdge : 0f), softness = key.Softness * 0.25f;
        var around = outline + softness * 3f;
        int left = (int)MathF.Floor(box.Left - around) - 1, top = (int)MathF.Floor(box.Top - around) - 1;
        int width = (int)MathF.Ceiling(box.Right + around) + 2 - left, height = (int)MathF.Ceiling(box.Bottom + around) + 1 - top;
        if (width > PageSize - 2 || height > PageSize - 2) return default;

        Prepare(width, height);
        using (var builder = new SKTextBlobBuilder())
        {
            builder.AddRun([key.Glyph], font, new SKPoint(-left + key.Step * 0.25f, -top));
            using var blob = builder.Build();
            Paint.Style = outline > 0f ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            Paint.StrokeWidth = outline * 2f;
            using var blur = softness > 0f ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness) : null;
            Paint.MaskFilter = blur;
            canvas!.DrawText(blob, 0f, 0f, Paint);
            Paint.MaskFilter = null;
        }

        Place(width, height);
        Pages[^1].SetRegion(x, y, width, height, sheet!.GetPixelSpan(), sheet.RowBytes);
        var cell = new GlyphCell((short)(Pages.Count - 1), (short)x, (short)y, (short)width, (short)height, left, -top, scale);
        x += width + 1;
        rowHeight = Math.Max(rowHeight, height);
        return cell;
    }

    private static SKFont FontOf(in GlyphKey key)
    {
        if (Fonts.TryGetValue((key.Face, key.Size), out var font)) return font;
        font = new SKFont(key.Face.Typeface, key.Size * 0.25f)
        {
            Edging = SKFontEdging.Antialias, Subpixel = true, Hinting = SKFontHinting.None
        };
        return Fonts[(key.Face, key.Size)] = font;
    }

    /// <summary>Provides an empty bitmap that is large enough to render a glyph.</summary>
    private static void Prepare(int width, int height)
    {
        if (sheet is null || sheet.Width < width || sheet.Height < height)
        {
            canvas?.Dispose();
            sheet?.Dispose();
            sheet = new SKBitmap(new SKImageInfo(Math.Max(width, 256), Math.Max(height, 256), SKColorType.Alpha8, SKAlphaType.Premul));
            canvas = new SKCanvas(sheet);
        }

        canvas!.Clear();
    }

    /// <summary>Finds a free position for a glyph: in the current row, in a new row, or on a new page.</summary>
    private static void Place(int width, int height)
    {
        if (x + width > PageSize)
        {
            x = 0;
            y += rowHeight + 1;
            rowHeight = 0;
        }

        if (Pages.Count > 0 && y + height <= PageSize) return;
        if (Pages.Count >= MostPages) Forget();
        var page = new Texture2D(PageSize, PageSize, TextureFormat.Alpha8) { Name = "Glyphs", Wrap = TextureWrap.Clamp };
        Span<byte> white = stackalloc byte[WhiteSize * WhiteSize];
        white.Fill(255);
        page.SetRegion(0, 0, WhiteSize, WhiteSize, white, WhiteSize);
        Pages.Add(page);
        x = WhiteSize + 1;
        y = 0;
        rowHeight = WhiteSize;
    }
}
