using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The quads of a text: first shadows, then outlines, letters and sprites.</summary>
internal sealed class TextMesh
{
    private readonly List<TextPiece> pieces = [];
    private int generation = -1;
    private bool isStale = true;
    private TextFrame builtFrame;
    private float builtScale;
    private float builtCanvasScale;
    private float lastScale;
    private Material? builtMaterial;
    private int builtLook;

    static TextMesh() => CleanStart.Register(static () => Builds = 0);

    /// <summary>The number of text meshes built since the start. Stays the same while no text changes.</summary>
    public static int Builds { get; private set; }

    public ReadOnlySpan<TextPiece> Pieces => CollectionsMarshal.AsSpan(pieces);

    /// <summary>Whether the glyph atlas still contains the glyphs of this text.</summary>
    public bool IsValid => generation == GlyphAtlas.Generation;

    public void MarkStale() => isStale = true;

    /// <summary>
    /// Rebuilds the mesh if the text, its style or its size has changed. Returns false while the size is still changing, because the mesh
    /// must then be rebuilt later.
    /// </summary>
    public bool Update(ShapedText shaped, in TextFrame frame, Material? material, float scale, float canvasScale)
    {
        var look = material?.Values.Version ?? -1;
        // While a text grows or shrinks, its existing glyphs are scaled. They are rendered again only when the text has reached its final
        // size.
        var isResized = !IsSame(scale, builtScale) && (IsSame(scale, lastScale) || canvasScale != builtCanvasScale);
        if (isStale || isResized || frame != builtFrame || look != builtLook || !ReferenceEquals(material, builtMaterial) || !IsValid)
        {
            (isStale, builtFrame, builtScale, builtCanvasScale) = (false, frame, scale, canvasScale);
            (builtMaterial, builtLook) = (material, look);
            Build(shaped, frame, material, scale);
        }

        lastScale = scale;
        return IsSame(scale, builtScale);
    }

    /// <summary>Builds the mesh for a screen with the given pixels per unit.</summary>
    public void Build(ShapedText shaped, in TextFrame frame, Material? material, float scale)
    {
        Builds++;
        // The glyph atlas can overflow and be cleared during the first attempt. The glyphs must then be fetched again.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            generation = GlyphAtlas.Generation;
            pieces.Clear();
            var look = new TextLook(material, frame.FontSize);
            if (look.HasShadow)
                AddLetters(shaped, frame, scale, look.OutlineWidth, look.ShadowSoftness, look.ShadowOffset, look.ShadowColor);
            if (look.OutlineWidth > 0f) AddLetters(shaped, frame, scale, look.OutlineWidth, 0f, default, look.OutlineColor);
            AddLetters(shaped, frame, scale, 0f, 0f, default, null);
            AddSprites(shaped, frame);
            if (IsValid) return;
        }
    }

    // Compares scales with a tolerance, because matrices with the same scale can differ by rounding errors.
    private static bool IsSame(float a, float b) => MathF.Abs(a - b) <= a * 0.0005f;

    private void AddLetters(ShapedText shaped, in TextFrame frame, float scale, float outline, float softness, Vector2 offset, Color? color)
    {
        var origin = new Vector2(frame.Area.x, frame.Area.YMax);
        var line = -1;
        var start = default(Vector2);
        foreach (var glyph in shaped.Glyphs)
        {
            if (glyph.Line != line) start = frame.LineStart(shaped, line = glyph.Line) - origin + offset;

            // Letters are aligned to quarters of a pixel horizontally, and to whole pixels vertically.
            float x = (start.x + glyph.X) * scale + 0.125f, y = MathF.Round((start.y - glyph.Y) * scale);
            var whole = MathF.Floor(x);
            var step = MathF.Floor((x - whole) * 4f) * 0.25f;
            var cell = GlyphAtlas.Get(glyph.Face, glyph.Glyph, frame.FontSize * scale, step, outline * scale, softness * scale, frame.Bold);
            if (cell.IsEmpty) continue;

            var page = GlyphAtlas.Page(cell.Page);
            var unit = cell.Scale / scale;
            var left = origin.x + whole / scale + cell.Left * unit;
            var top = origin.y + y / scale + cell.Top * unit;
            // The top and bottom texture coordinates are swapped, because the first row of a glyph's bitmap is its top.
            pieces.Add(new TextPiece(page, new GraphicQuad(
                left, top - cell.Height * unit, left + cell.Width * unit, top,
                (float)cell.X / page.Width, (float)(cell.Y + cell.Height) / page.Height,
                (float)(cell.X + cell.Width) / page.Width, (float)cell.Y / page.Height), color is not null, color ?? default));
        }
    }

    private void AddSprites(ShapedText shaped, in TextFrame frame)
    {
        foreach (var character in shaped.Characters)
        {
            if (character.Sprite is not { Texture: { } texture } sprite) continue;
            var box = frame.BoxOf(shaped, character);
            var from = sprite.TextureArea;
            pieces.Add(new TextPiece(texture, new GraphicQuad(box.x, box.y, box.XMax, box.YMax, from.x, from.y, from.XMax, from.YMax), true,
                Color.White));
        }
    }
}
