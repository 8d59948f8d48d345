using System;

namespace Engine;

/// <summary>Shows a sprite, or a plain area without one; whole or filled up to a share.</summary>
public sealed class Image : Graphic
{
    /// <summary>A sprite with so many pixels for each unit of the level has one for each unit of a canvas; finer art has more.</summary>
    private const float PlainPixelsPerUnit = 100f;

    [Serialized] private Sprite? sprite;
    [Serialized] private ImageKind kind;
    [Serialized] private bool preserveAspect;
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

    /// <summary>Fits the picture into the rectangle instead of stretching it.</summary>
    public bool PreserveAspect
    {
        get => preserveAspect;
        set => Set(ref preserveAspect, value);
    }

    /// <summary>How much of the picture is shown, 0 to 1.</summary>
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

    /// <summary>Makes the rectangle as large as the sprite was drawn.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not { } picture) return;
        Area.SetWidth(picture.Area.width * PlainPixelsPerUnit / picture.PixelsPerUnit);
        Area.SetHeight(picture.Area.height * PlainPixelsPerUnit / picture.PixelsPerUnit);
    }

    /// <summary>The part of the rectangle that is filled.</summary>
    internal Rect FilledArea
    {
        get
        {
            var area = PictureArea;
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

    private Rect PictureArea
    {
        get
        {
            var area = Area.Rect;
            if (!preserveAspect || Sprite is not { } picture || picture.Area.height <= 0f || area.height <= 0f) return area;
            var aspect = picture.Area.width / picture.Area.height;
            if (area.width > area.height * aspect)
            {
                var width = area.height * aspect;
                return new Rect(area.x + (area.width - width) * Area.Pivot.x, area.y, width, area.height);
            }

            var height = area.width / aspect;
            return new Rect(area.x, area.y + (area.height - height) * Area.Pivot.y, area.width, height);
        }
    }

    internal override void Draw(CanvasPainter painter)
    {
        var area = PictureArea;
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
        var border = picture.Border;
        if (kind == ImageKind.Sliced && border != default(Vector4))
        {
            // In a rectangle smaller than both borders together they share the room.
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
        }

        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
            AddFilled(painter, texture, filled, x[column], x[column + 1], y[row], y[row + 1], u[column], u[column + 1], v[row], v[row + 1]);
    }

    private static void AddFilled(CanvasPainter painter, Texture texture, Rect filled, float left, float right, float bottom, float top, float u0, float u1, float v0, float v1)
    {
        float width = right - left, height = top - bottom;
        if (width <= 0f || height <= 0f) return;
        float l = MathF.Max(left, filled.x), r = MathF.Min(right, filled.XMax), b = MathF.Max(bottom, filled.y), t = MathF.Min(top, filled.YMax);
        if (l >= r || b >= t) return;
        painter.Add(texture, new GraphicQuad(
            l, b, r, t,
            u0 + (u1 - u0) * (l - left) / width, v0 + (v1 - v0) * (b - bottom) / height,
            u0 + (u1 - u0) * (r - left) / width, v0 + (v1 - v0) * (t - bottom) / height));
    }

    private void Set<T>(ref T field, T value)
    {
        if (System.Collections.Generic.EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Canvases.MarkChanged(Transform);
    }
}
