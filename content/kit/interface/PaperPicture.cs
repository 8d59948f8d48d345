using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using SkiaSharp;

namespace Vimbrel.Content;

/// <summary>
/// Draws an image for the interface from layers of coloured paper. Coordinates run from -1 to 1, to the right and upwards. Light always
/// comes from the upper left, even on rotated parts.
/// </summary>
internal sealed class PaperPicture
{
    /// <summary>Name of the font for titles.</summary>
    public const string Heavy = "Rubik-Black";

    public static readonly Color Cream = new(1f, 0.95f, 0.82f), Ink = new(0.20f, 0.17f, 0.34f), Slate = new(0.38f, 0.36f, 0.57f),
        Tin = new(0.70f, 0.75f, 0.82f);
    public static readonly Color Red = new(0.84f, 0.18f, 0.18f), Gold = new(0.98f, 0.72f, 0.28f), Green = new(0.30f, 0.62f, 0.36f),
        Blue = new(0.24f, 0.46f, 0.78f);
    public static readonly Color Rose = new(0.90f, 0.48f, 0.58f), Wood = new(0.62f, 0.38f, 0.25f), Violet = new(0.44f, 0.24f, 0.52f);

    private static readonly Color Core = new(1f, 0.96f, 0.88f), Shadow = new(0.12f, 0.06f, 0.20f, 0.42f);
    private static readonly Dictionary<string, SKTypeface> Letters = [];

    private readonly SKCanvas canvas;
    private readonly SKMatrix place;

    /// <summary>
    /// "unit" is the number of pixels per unit of the whole image, "scale" the size of this part relative to the whole image.
    /// </summary>
    private readonly float unit, scale;

    static PaperPicture() => CleanStart.Register(static () => Letters.Clear());

    /// <summary>Creates an empty image that fills a square canvas with the given side length in pixels.</summary>
    public PaperPicture(SKCanvas canvas, float size)
        : this(canvas, new SKMatrix(size / 2f, 0f, size / 2f, 0f, -size / 2f, size / 2f, 0f, 0f, 1f), size / 2f, 1f)
    {
    }

    private PaperPicture(SKCanvas canvas, SKMatrix place, float unit, float scale) =>
        (this.canvas, this.place, this.unit, this.scale) = (canvas, place, unit, scale);

    /// <summary>Returns a smaller image within this one, rotated anticlockwise.</summary>
    public PaperPicture Part(float x, float y, float size, float degrees = 0f) =>
        new(canvas, place.PreConcat(SKMatrix.CreateTranslation(x, y)).PreConcat(SKMatrix.CreateRotationDegrees(degrees))
            .PreConcat(SKMatrix.CreateScale(size, size)), unit, scale * size);

    /// <summary>
    /// Draws a layer of paper with a soft shadow, a light cut edge and optionally a diagonal fold, which stretched images shouldn't have.
    /// </summary>
    public PaperPicture Layer(SKPath shape, Color color, float edge = 0.04f, bool isFolded = true)
    {
        using var shadow = new SKPaint
        {
            Color = Dye(Shadow), IsAntialias = true, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, unit * 0.045f)
        };
        canvas.Save();
        canvas.Translate(unit * 0.03f, unit * 0.06f);
        canvas.DrawPath(shape, shadow);
        canvas.Restore();

        Paint(shape, color);
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, antialias: true);
        using var folded = new SKPaint { Color = Dye(Color.Lerp(color, Ink, 0.20f)), IsAntialias = true };
        using var side = new SKPathBuilder();
        var box = shape.Bounds;
        side.MoveTo(box.Left, box.Bottom);
        side.LineTo(box.Right, box.Top);
        side.LineTo(box.Right, box.Bottom);
        using var half = side.Detach();
        if (isFolded) canvas.DrawPath(half, folded);
        using var rim = new SKPaint
        {
            Color = Dye(Core.WithAlpha(0.9f)), IsAntialias = true, Style = SKPaintStyle.Stroke,
            StrokeWidth = unit * edge * 2f * Math.Min(scale, 1f)
        };
        canvas.DrawPath(shape, rim);
        canvas.Restore();
        return this;
    }

    /// <summary>Fills a shape with flat colour, without shadow or edge.</summary>
    public PaperPicture Paint(SKPath shape, Color color)
    {
        using var fill = new SKPaint { Color = Dye(color), IsAntialias = true };
        canvas.DrawPath(shape, fill);
        return this;
    }

    public PaperPicture Line(SKPath shape, Color color, float width)
    {
        using var pen = new SKPaint
        {
            Color = Dye(color), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width * unit * scale,
            StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round
        };
        canvas.DrawPath(shape, pen);
        return this;
    }

    /// <summary>
    /// Fills the image with black, except for its centre: it is transparent up to the radius <paramref name="clear"/> and completely black
    /// from the radius <paramref name="dark"/> on.
    /// </summary>
    public PaperPicture Darkness(float clear, float dark)
    {
        var middle = place.MapPoint(0f, 0f);
        using var fall = SKShader.CreateRadialGradient(middle, dark * unit, [default, default, SKColors.Black],
            [0f, clear / dark, 1f], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fall };
        canvas.DrawPaint(paint);
        return this;
    }

    /// <summary>Limits what the function draws to the inside of a shape.</summary>
    public PaperPicture Within(SKPath shape, Action draw)
    {
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, antialias: true);
        draw();
        canvas.Restore();
        return this;
    }

    /// <summary>Limits what the function draws to the outside of a shape.</summary>
    public PaperPicture Without(SKPath shape, Action draw)
    {
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Difference, antialias: true);
        draw();
        canvas.Restore();
        return this;
    }

    public PaperPicture Strip(SKPath line, Color color, float width)
    {
        using var pen = new SKPaint
        {
            Style = SKPaintStyle.Stroke, StrokeWidth = width * unit * scale, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round
        };
        using var shape = pen.GetFillPath(line)!.Simplify()!;
        return Layer(shape, color, 0.028f);
    }

    /// <summary>Draws a short word, centred at the given point.</summary>
    public PaperPicture Word(string word, float x, float y, float size, Color color, string fontName = Heavy)
    {
        if (!Letters.TryGetValue(fontName, out var letters))
            Letters.Add(fontName, letters = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", fontName + ".ttf")));
        using var font = new SKFont(letters, size * unit * scale);
        using var ink = new SKPaint { Color = Dye(color), IsAntialias = true };
        font.MeasureText(word, out var box, ink);
        var middle = place.MapPoint(x, y);
        canvas.DrawText(word, middle.X - box.MidX, middle.Y - box.MidY, SKTextAlign.Left, font, ink);
        return this;
    }

    public SKPath Disc(float x, float y, float radius)
    {
        using var path = new SKPathBuilder();
        path.AddCircle(x, y, radius);
        return Put(path);
    }

    public SKPath Bar(float left, float low, float right, float high, float round = 0f)
    {
        using var path = new SKPathBuilder();
        path.AddRoundRect(new SKRoundRect(new SKRect(left, low, right, high), round));
        return Put(path);
    }

    /// <summary>Returns a closed shape. The corners are pairs of x and y.</summary>
    public SKPath Polygon(params ReadOnlySpan<float> corners) => Through(corners, isClosed: true);

    /// <summary>Returns an open line through the given corners, as pairs of x and y.</summary>
    public SKPath Open(params ReadOnlySpan<float> corners) => Through(corners, isClosed: false);

    /// <summary>Returns a closed smooth shape. The outline passes through the midpoints between the corners.</summary>
    public SKPath Round(params ReadOnlySpan<float> corners)
    {
        using var path = new SKPathBuilder();
        int count = corners.Length / 2;
        for (var i = 0; i < count; i++)
        {
            int a = i * 2, b = (i + 1) % count * 2, c = (i + 2) % count * 2;
            if (i == 0) path.MoveTo((corners[a] + corners[b]) / 2f, (corners[a + 1] + corners[b + 1]) / 2f);
            path.QuadTo(corners[b], corners[b + 1], (corners[b] + corners[c]) / 2f, (corners[b + 1] + corners[c + 1]) / 2f);
        }

        path.Close();
        return Put(path);
    }

    /// <summary>Returns a smooth line through all given points.</summary>
    public SKPath Smooth(params ReadOnlySpan<float> points)
    {
        using var path = new SKPathBuilder();
        var count = points.Length / 2;
        path.MoveTo(points[0], points[1]);
        for (var i = 0; i + 1 < count; i++)
        {
            int a = Math.Max(i - 1, 0) * 2, b = i * 2, c = b + 2, d = Math.Min(i + 2, count - 1) * 2;
            var (beforeX, beforeY) = (points[b] + (points[c] - points[a]) / 6f, points[b + 1] + (points[c + 1] - points[a + 1]) / 6f);
            var (afterX, afterY) = (points[c] - (points[d] - points[b]) / 6f, points[c + 1] - (points[d + 1] - points[b + 1]) / 6f);
            path.CubicTo(beforeX, beforeY, afterX, afterY, points[c], points[c + 1]);
        }

        return Put(path);
    }

    /// <summary>
    /// Returns a closed shape with alternating outer and inner corners, such as a star or a gear. With a width above 0, the rays have flat
    /// ends.
    /// </summary>
    public SKPath Rays(float x, float y, int count, float outer, float inner, float wide = 0f)
    {
        using var path = new SKPathBuilder();
        for (var i = 0; i < count; i++)
        {
            Corner(i - 0.5f + wide / 2f, inner, i == 0);
            Corner(i - wide / 2f, outer);
            if (wide > 0f) Corner(i + wide / 2f, outer);
            if (wide > 0f) Corner(i + 0.5f - wide / 2f, inner);
        }

        path.Close();
        return Put(path);

        void Corner(float at, float reach, bool isFirst = false)
        {
            var (sin, cos) = MathF.SinCos(at * MathF.Tau / count);
            if (isFirst) path.MoveTo(x + sin * reach, y + cos * reach);
            else path.LineTo(x + sin * reach, y + cos * reach);
        }
    }

    private SKPath Through(ReadOnlySpan<float> corners, bool isClosed)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(corners[0], corners[1]);
        for (var i = 2; i + 1 < corners.Length; i += 2) path.LineTo(corners[i], corners[i + 1]);
        if (isClosed) path.Close();
        return Put(path);
    }

    private SKPath Put(SKPathBuilder shape)
    {
        var path = shape.Detach();
        path.Transform(in place);
        return path;
    }

    private static SKColor Dye(Color color)
    {
        Color32 ink = color;
        return new SKColor(ink.r, ink.g, ink.b, ink.a);
    }
}
