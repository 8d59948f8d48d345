using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Collects the quads of a canvas from back to front, clipped by its masks.</summary>
internal sealed class CanvasPainter
{
    /// <summary>Maximum number of corners of a quad after clipping by several masks.</summary>
    private const int MostCorners = 32;

    private readonly List<Vector3> cuts = [];
    private readonly CanvasVertex[] polygon = new CanvasVertex[MostCorners];
    private readonly CanvasVertex[] rest = new CanvasVertex[MostCorners];
    private Canvas canvas = null!;
    private bool overlay;
    private float enlargement;
    private Matrix4x4 toCanvas;
    private Matrix4x4 toWorld;
    private Material? material;
    private Vector3 origin;
    private Vector3 right;
    private Vector3 up;
    private Color shown;
    private float alpha;
    private Color32 color;

    /// <summary>Screen pixels per unit of the current graphic. 0 on a world canvas, whose texts are drawn at a fixed resolution.</summary>
    public float PixelScale { get; private set; }

    /// <summary>
    /// Pixels of the rendered image per unit of the canvas. Higher than on the screen while an enlarged screenshot is taken.
    /// </summary>
    public float CanvasScale { get; private set; }

    /// <summary>Position of the current graphic's pivot on its canvas.</summary>
    public Vector3 Origin => origin;

    public void Paint(Canvas target)
    {
        canvas = target;
        overlay = target.ShownMode == CanvasMode.Overlay;
        // Interpolated, so that a bar above a moving character moves as smoothly as the character.
        toWorld = target.Transform.DrawnLocalToWorld;
        toCanvas = overlay ? Matrix4x4.Identity : target.Transform.WorldToLocal;
        enlargement = ScreenCapture.NextFactor;
        CanvasScale = target.ScaleFactor * enlargement;
        cuts.Clear();
        target.Batch.Clear();
        Walk(target.Transform, 1f);
    }

    /// <summary>Adds a quad in the graphic's colour.</summary>
    public void Add(Texture? texture, in GraphicQuad quad)
    {
        color = shown;
        Emit(texture, quad);
    }

    /// <summary>Adds a quad with the given colour instead of the graphic's colour. Only the graphic's opacity is also applied.</summary>
    public void Add(Texture? texture, in GraphicQuad quad, Color own)
    {
        color = own.WithAlpha(own.a * alpha);
        Emit(texture, quad);
    }

    /// <summary>Shifts all following quads by less than a pixel, so that the given point lies on a whole pixel.</summary>
    public void Snap(Vector2 point)
    {
        if (canvas.ShownMode == CanvasMode.World || right.y != 0f || up.x != 0f) return;
        var at = origin + right * point.x + up * point.y;
        var pixels = overlay ? enlargement : CanvasScale;
        // The origin of a canvas in camera mode is the centre of the screen, not a corner.
        var middle = overlay ? Vector2.Zero : new Vector2(Display.Width, Display.Height) * (0.5f * enlargement);
        origin += new Vector3(Shift(at.x, pixels, middle.x), Shift(at.y, pixels, middle.y), 0f);
    }

    private static float Shift(float at, float pixels, float middle)
    {
        var pixel = at * pixels + middle;
        return (MathF.Round(pixel) - pixel) / pixels;
    }

    private void Walk(Transform at, float groupAlpha)
    {
        var outside = cuts.Count;
        if (at is RectTransform area)
        {
            if (area.HidesAll) return;
            if (area.Group is { } group) groupAlpha *= group.Alpha;
            if (groupAlpha <= 0f) return;
            if (area.Graphic is { } graphic && area.Mask?.ShowImage != false) Draw(graphic, groupAlpha);
            if (area.Mask is { } mask && !Cut(mask)) return;
        }

        foreach (var child in at.ChildList)
            if (child.Object.ActiveSelf && !child.IsDestroyed) Walk(child, groupAlpha);
        cuts.RemoveRange(outside, cuts.Count - outside);
    }

    private void Draw(Graphic graphic, float groupAlpha)
    {
        // The matrix is read even if the graphic is invisible, because a transform only reports its next movement after it has been read.
        var matrix = overlay ? graphic.Transform.LocalToWorld : toCanvas * graphic.Transform.LocalToWorld;
        shown = graphic.Color * graphic.Tint;
        shown.a *= groupAlpha;
        if (shown.a <= 0f) return;
        alpha = shown.a;
        material = graphic.Material;
        if (material is { Shader: null }) material = null;
        origin = matrix.Position;
        right = matrix.MultiplyVector(Vector3.Right);
        up = matrix.MultiplyVector(Vector3.Up);
        PixelScale = up.Length * (overlay ? enlargement : canvas.ShownMode == CanvasMode.World ? 0f : CanvasScale);
        graphic.Draw(this);
    }

    private void Emit(Texture? texture, GraphicQuad quad)
    {
        if (texture is null && material is null && GlyphAtlas.WhitePage is { } page)
        {
            var white = GlyphAtlas.WhiteAt;
            texture = page;
            quad = quad with { ULeft = white, URight = white, VBottom = white, VTop = white };
        }

        Set(0, quad.Left, quad.Bottom, quad.ULeft, quad.VBottom);
        Set(1, quad.Left, quad.Top, quad.ULeft, quad.VTop);
        Set(2, quad.Right, quad.Top, quad.URight, quad.VTop);
        Set(3, quad.Right, quad.Bottom, quad.URight, quad.VBottom);
        var corners = 4;
        for (var i = 0; i < cuts.Count && corners > 0; i++) corners = CutOff(cuts[i], corners);
        if (corners < 3) return;

        // Clipping takes place in the plane of the canvas, because a world canvas can have any rotation.
        if (!overlay)
            for (var i = 0; i < corners; i++) polygon[i].Position = toWorld.MultiplyPoint(polygon[i].Position);

        // A clipped quad can have more than four corners, so it is split into a fan of quads. If only three corners are left for the last
        // quad, its final corner is used twice.
        for (var i = 1; i + 1 < corners; i += 2)
        {
            ReadOnlySpan<CanvasVertex> piece = [polygon[0], polygon[i], polygon[i + 1], polygon[Math.Min(i + 2, corners - 1)]];
            canvas.Batch.Add(material, texture, piece);
        }
    }

    private void Set(int corner, float x, float y, float u, float v) => polygon[corner] = new CanvasVertex
    {
        Position = origin + right * x + up * y,
        TextureAt = new Vector2(u, v),
        Color = color,
    };

    /// <summary>
    /// Clips the current polygon by a line and returns the remaining number of corners. Keeps the side where ax + by + c ≥ 0, with a, b and
    /// c in the vector's x, y and z.
    /// </summary>
    private int CutOff(Vector3 line, int corners)
    {
        var outside = false;
        for (var i = 0; i < corners; i++) outside |= Side(line, polygon[i]) < 0f;
        if (!outside) return corners;

        var kept = 0;
        for (var i = 0; i < corners; i++)
        {
            ref var from = ref polygon[i];
            ref var to = ref polygon[(i + 1) % corners];
            float a = Side(line, from), b = Side(line, to);
            if (a >= 0f) rest[kept++] = from;
            if (a >= 0f == b >= 0f || kept >= MostCorners - 1) continue;
            var share = a / (a - b);
            rest[kept++] = new CanvasVertex
            {
                Position = Vector3.LerpUnclamped(from.Position, to.Position, share),
                TextureAt = Vector2.LerpUnclamped(from.TextureAt, to.TextureAt, share),
                Color = from.Color,
            };
        }

        Array.Copy(rest, polygon, kept);
        return kept;
    }

    private static float Side(Vector3 line, in CanvasVertex corner) => line.x * corner.Position.x + line.y * corner.Position.y + line.z;

    /// <summary>Adds the mask's four edges to the clipping lines. Returns false if the mask is empty.</summary>
    private bool Cut(Mask mask)
    {
        var area = mask.Area;
        if (area.width <= 0f || area.height <= 0f) return false;
        var matrix = overlay ? mask.Transform.LocalToWorld : toCanvas * mask.Transform.LocalToWorld;
        Span<Vector3> corners =
        [
            matrix.MultiplyPoint(new Vector3(area.x, area.y, 0f)), matrix.MultiplyPoint(new Vector3(area.x, area.YMax, 0f)),
            matrix.MultiplyPoint(new Vector3(area.XMax, area.YMax, 0f)), matrix.MultiplyPoint(new Vector3(area.XMax, area.y, 0f)),
        ];
        var middle = (corners[0] + corners[2]) * 0.5f;
        for (var i = 0; i < 4; i++)
        {
            Vector3 from = corners[i], to = corners[(i + 1) % 4];
            var line = new Vector3(from.y - to.y, to.x - from.x, 0f);
            line.z = -(line.x * from.x + line.y * from.y);
            // The corners of a mirrored mask are in reverse order, so its lines must be reversed, too.
            cuts.Add(line.x * middle.x + line.y * middle.y + line.z < 0f ? -line : line);
        }

        return true;
    }
}
