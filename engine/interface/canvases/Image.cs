using System;

namespace Engine;

/// <summary>
/// Displays a sprite, or a plain coloured area if no sprite is set. Can be filled partially, for example as a progress bar.
/// </summary>
public sealed class Image : Graphic
{
    /// <summary>
    /// The sprite resolution, in pixels per world unit, at which one pixel of a sprite is as wide as one unit of the canvas. Sprites with a
    /// higher resolution are shown smaller.
    /// </summary>
    private const float PlainPixelsPerUnit = 100f;

    [Serialized] private Sprite? sprite;
    [Serialized] private ImageKind kind;
    [Serialized] private float fillAmount = 1f;
    [Serialized] private FillOrigin fillOrigin;

    public Sprite? Sprite
    {
        get => sprite.OrNull();
        set => Set(ref sprite, value);
    }

    public ImageKind Kind
    {
        get => kind;
        set => Set(ref kind, value);
    }

    /// <summary>The visible part of the image, from 0 to 1.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Set(ref fillAmount, Math.Clamp(value, 0f, 1f));
    }

    public FillOrigin FillOrigin
    {
        get => fillOrigin;
        set => Set(ref fillOrigin, value);
    }

    /// <summary>The part of the rectangle that is filled.</summary>
    internal Rect FilledArea
    {
        get
        {
            var area = Area.Rect;
            if (fillAmount >= 1f) return area;
            switch (fillOrigin)
            {
                case FillOrigin.Right:
                    area.x += area.width * (1f - fillAmount);
                    goto case FillOrigin.Left;
                case FillOrigin.Left:
                    area.width *= fillAmount;
                    break;
                case FillOrigin.Top:
                    area.y += area.height * (1f - fillAmount);
                    goto default;
                default:
                    area.height *= fillAmount;
                    break;
            }

            return area;
        }
    }

    internal override void Draw(CanvasPainter painter)
    {
        var area = Area.Rect;
        var filled = FilledArea;
        if (filled.width <= 0f || filled.height <= 0f) return;
        if (Sprite is not { Texture: { } texture } picture)
        {
            painter.Add(null, new GraphicQuad(filled.x, filled.y, filled.XMax, filled.YMax, 0f, 0f, 1f, 1f));
            return;
        }

        var from = picture.TextureArea;
        Span<float> x = [area.x, area.x, area.XMax, area.XMax];
        Span<float> y = [area.y, area.y, area.YMax, area.YMax];
        Span<float> u = [from.x, from.x, from.XMax, from.XMax];
        Span<float> v = [from.y, from.y, from.YMax, from.YMax];
        float texelsAcross = 0f, texelsUp = 0f;
        var border = picture.Border;
        if (kind == ImageKind.Sliced && border != default(Vector4))
        {
            // If the rectangle is smaller than both borders together, the borders are scaled down to fit.
            var size = PlainPixelsPerUnit / picture.PixelsPerUnit;
            var across = MathF.Min(size, area.width / MathF.Max(border.x + border.z, 0.001f));
            var up = MathF.Min(size, area.height / MathF.Max(border.y + border.w, 0.001f));
            x[1] = area.x + border.x * across;
            x[2] = area.XMax - border.z * across;
            y[1] = area.y + border.y * up;
            y[2] = area.YMax - border.w * up;
            u[1] = from.x + border.x / texture.Width;
            u[2] = from.XMax - border.z / texture.Width;
            v[1] = from.y + border.y / texture.Height;
            v[2] = from.YMax - border.w / texture.Height;
            (texelsAcross, texelsUp) = (1f / (across * texture.Width), 1f / (up * texture.Height));
        }

        Cut(x, u, filled.x, filled.XMax);
        Cut(y, v, filled.y, filled.YMax);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            if (x[column] >= x[column + 1] || y[row] >= y[row + 1]) continue;
            var (left, right) = column == 1 ? KeepScale(u[1], u[2], (x[2] - x[1]) * texelsAcross) : (u[column], u[column + 1]);
            var (low, high) = row == 1 ? KeepScale(v[1], v[2], (y[2] - y[1]) * texelsUp) : (v[row], v[row + 1]);
            painter.Add(texture, new GraphicQuad(x[column], y[row], x[column + 1], y[row + 1], left, low, right, high));
        }
    }

    /// <summary>
    /// Returns which part of a sliced sprite's middle piece is drawn. If the rectangle is too small, the middle piece is cropped, because
    /// shrinking it would blur its edges. In a larger rectangle, it is stretched.
    /// </summary>
    private static (float From, float To) KeepScale(float from, float to, float shown)
    {
        var spare = shown > 0f ? MathF.Max(to - from - shown, 0f) * 0.5f : 0f;
        return (from + spare, to - spare);
    }

    /// <summary>
    /// Clips a row of quads to the filled part of the image, and adapts the texture coordinates accordingly. The row is given by the
    /// positions of the quads' edges.
    /// </summary>
    private static void Cut(Span<float> edges, Span<float> texels, float from, float to)
    {
        for (var i = edges.Length - 2; i >= 0; i--)
            if (edges[i] < from) MoveEdge(edges, texels, i, i + 1, from);
        for (var i = 1; i < edges.Length; i++)
            if (edges[i] > to) MoveEdge(edges, texels, i, i - 1, to);
    }

    private static void MoveEdge(Span<float> edges, Span<float> texels, int edge, int inner, float place)
    {
        texels[edge] += (texels[inner] - texels[edge]) * (place - edges[edge]) / (edges[inner] - edges[edge]);
        edges[edge] = place;
    }

    private void Set<T>(ref T field, T value)
    {
        if (System.Collections.Generic.EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Canvases.MarkChanged(Transform);
    }
}
