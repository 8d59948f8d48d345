using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Draws without objects: whatever a component asks for in <see cref="Component.OnImmediateDraw"/> is seen in that one frame, over
/// everything else. Places are pixels from the top left corner, y down.
/// </summary>
public static class Immediate
{
    private const float FontSize = 15f;

    /// <summary>The dark frame around boxed texts.</summary>
    private const float BoxMargin = 5f;

    /// <summary>Texts that change in every frame would pile up.</summary>
    private const int MostTexts = 200;

    private static readonly Color BoxColor = new(0f, 0f, 0f, 0.55f);
    private static readonly Dictionary<string, (ShapedText Shaped, TextMesh Mesh)> Texts = [];

    static Immediate() => CleanStart.Register(Reset);

    /// <summary>Multiplies everything that is drawn from here on; white again in the next frame.</summary>
    public static Color Color { get; set; } = Color.White;

    /// <summary>What has been asked for in this frame.</summary>
    internal static CanvasBatch Batch { get; } = new();

    /// <summary>Draws a texture stretched over an area; a white one when there is none.</summary>
    public static void DrawTexture(Rect area, Texture? texture) =>
        Add(texture.OrNull(), new GraphicQuad(area.x, area.YMax, area.XMax, area.y, 0f, 0f, 1f, 1f), Color);

    /// <summary>Writes a text into an area, from its top left.</summary>
    public static void Label(Rect area, string text) => Write(area.x, area.y, text);

    /// <summary>Writes a text into an area on a dark box.</summary>
    public static void Box(Rect area, string text)
    {
        Add(null, new GraphicQuad(area.x, area.YMax, area.XMax, area.y, 0f, 0f, 1f, 1f), BoxColor * Color);
        Write(area.x + BoxMargin, area.y + BoxMargin, text);
    }

    /// <summary>How large a box has to be for a text.</summary>
    public static Vector2 BoxSize(string text)
    {
        var shaped = Get(text).Shaped;
        return new Vector2(MathF.Ceiling(shaped.Width), MathF.Ceiling(shaped.Height)) + new Vector2(BoxMargin, BoxMargin) * 2f;
    }

    /// <summary>Writes a text so that it ends at an area's right side.</summary>
    public static void LabelAtRight(Rect area, string text) => Write(area.XMax - MathF.Ceiling(Get(text).Shaped.Width), area.y, text);

    /// <summary>Shows a value between two others and lets the mouse move it; answers the new one.</summary>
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

    /// <summary>Phase 9, after the canvases: asks every component once and draws what they want.</summary>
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

    /// <summary>Adds a quad whose y counts down from the top.</summary>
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
