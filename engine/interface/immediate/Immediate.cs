using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Draws texts and textures without scene objects. Everything drawn in <see cref="Component.OnImmediateDraw"/> is visible for one frame, on
/// top of everything else. Positions are in pixels from the top left corner, with y pointing down.
/// </summary>
public static class Immediate
{
    private const float FontSize = 15f;

    /// <summary>Margin around texts in a dark box.</summary>
    private const float BoxMargin = 5f;

    /// <summary>Maximum number of cached texts. Without it, texts that change in every frame would accumulate.</summary>
    private const int MostTexts = 200;

    private static readonly Color BoxColor = new(0f, 0f, 0f, 0.55f);
    private static readonly Dictionary<string, (ShapedText Shaped, TextMesh Mesh)> Texts = [];

    static Immediate() => CleanStart.Register(Reset);

    /// <summary>Colour by which all following draw calls are multiplied. Reset to white in each frame.</summary>
    public static Color Color { get; set; } = Color.White;

    /// <summary>The quads drawn in this frame.</summary>
    internal static CanvasBatch Batch { get; } = new();

    /// <summary>Stretches a texture, or white for null, over an area.</summary>
    public static void DrawTexture(Rect area, Texture? texture) =>
        Add(texture.OrNull(), new GraphicQuad(area.x, area.YMax, area.XMax, area.y, 0f, 0f, 1f, 1f), Color);

    /// <summary>Draws a text from the top left corner of an area.</summary>
    public static void Label(Rect area, string text) => Write(area.x, area.y, text);

    /// <summary>Draws a text with a dark background.</summary>
    public static void Box(Rect area, string text)
    {
        Add(null, new GraphicQuad(area.x, area.YMax, area.XMax, area.y, 0f, 0f, 1f, 1f), BoxColor * Color);
        Write(area.x + BoxMargin, area.y + BoxMargin, text);
    }

    public static Vector2 BoxSize(string text)
    {
        var shaped = Get(text).Shaped;
        return new Vector2(MathF.Ceiling(shaped.Width), MathF.Ceiling(shaped.Height)) + new Vector2(BoxMargin, BoxMargin) * 2f;
    }

    /// <summary>Draws a text aligned to the right side of an area.</summary>
    public static void LabelAtRight(Rect area, string text) => Write(area.XMax - MathF.Ceiling(Get(text).Shaped.Width), area.y, text);

    /// <summary>Draws a slider that the mouse can move, and returns its new value.</summary>
    public static float Slider(Rect area, float value, float min, float max)
    {
        var mouse = new Vector2(Mouse.Position.x, Display.Height - Mouse.Position.y);
        if (Mouse.IsHeld(MouseControl.LeftButton) && area.Contains(mouse)) value = min + (max - min) * (mouse.x - area.x) / area.width;
        value = MathF.Max(MathF.Min(value, max), min);
        var middle = area.y + area.height * 0.5f;
        var at = area.x + (max > min ? (value - min) / (max - min) : 0f) * area.width;
        Add(null, new GraphicQuad(area.x, middle + 3f, area.XMax, middle - 3f, 0f, 0f, 1f, 1f), BoxColor * Color);
        Add(null, new GraphicQuad(at - 5f, middle + 10f, at + 5f, middle - 10f, 0f, 0f, 1f, 1f), Color);
        return value;
    }

    /// <summary>
    /// Called once per frame after the canvases have been drawn: calls <see cref="Component.OnImmediateDraw"/> on all components and draws
    /// the result.
    /// </summary>
    internal static void Run()
    {
        Color = Color.White;
        Batch.Clear();
        Passes.RunImmediateDraw();
        CanvasDrawing.Draw(Batch);
    }

    private static void Write(float x, float y, string text)
    {
        var (shaped, mesh) = Get(text);
        if (!mesh.IsValid) mesh.Build(shaped, new TextFrame(default, Alignment.TopLeft, FontSize, false), null, 1f);
        (x, y) = (MathF.Round(x), MathF.Round(y));
        foreach (ref readonly var piece in mesh.Pieces)
        {
            var quad = piece.Quad;
            Add(piece.Texture, quad with
            {
                Left = x + quad.Left, Right = x + quad.Right, Bottom = y - quad.Bottom, Top = y - quad.Top
            }, Color);
        }
    }

    private static (ShapedText Shaped, TextMesh Mesh) Get(string text)
    {
        if (Texts.TryGetValue(text, out var known)) return known;
        if (Texts.Count >= MostTexts) Texts.Clear();
        var shaped = new ShapedText();
        TextShaper.Shape(shaped, text, FontAsset.Body(FontScript.Latin), FontSize, null, false);
        return Texts[text] = (shaped, new TextMesh());
    }

    /// <summary>Adds a quad whose y coordinates are measured from the top of the screen.</summary>
    private static void Add(Texture? texture, in GraphicQuad quad, Color32 color)
    {
        float bottom = Display.Height - quad.Bottom, top = Display.Height - quad.Top;
        ReadOnlySpan<CanvasVertex> corners =
        [
            new() { Position = new Vector3(quad.Left, bottom, 0f), TextureAt = new Vector2(quad.ULeft, quad.VBottom), Color = color },
            new() { Position = new Vector3(quad.Left, top, 0f), TextureAt = new Vector2(quad.ULeft, quad.VTop), Color = color },
            new() { Position = new Vector3(quad.Right, top, 0f), TextureAt = new Vector2(quad.URight, quad.VTop), Color = color },
            new() { Position = new Vector3(quad.Right, bottom, 0f), TextureAt = new Vector2(quad.URight, quad.VBottom), Color = color },
        ];
        Batch.Add(null, texture, corners);
    }

    private static void Reset()
    {
        Texts.Clear();
        Batch.Clear();
        Color = Color.White;
    }
}
