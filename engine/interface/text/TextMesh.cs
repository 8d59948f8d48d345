using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The pieces that show a text: shadows first, then outlines, letters and pictures.</summary>
internal sealed class TextMesh
{
    private readonly List<TextPiece> pieces = [];
    private bool stale = true;
    private int generation;
    private float builtScale;
    private float builtCanvasScale;
    private float lastScale;
    private int builtMaterial;

    public void MarkStale() => stale = true;

    /// <summary>Where a line begins, on its baseline, in the text's rectangle.</summary>
    public Vector2 LineStart(TextElement element, ShapedText shaped, int line)
    {
        var area = element.Area.Rect;
        var free = area.width - shaped.Lines[Math.Min(line, shaped.Lines.Count - 1)].Width;
        var x = area.x + free * ((int)element.Alignment % 3) * 0.5f;
        // What the font asks for beyond its letters is shared above and below.
        var leading = (shaped.LineHeight - shaped.Ascent - shaped.Descent) * 0.5f;
        var top = area.YMax - (area.height - shaped.Height) * ((int)element.Alignment / 3) * 0.5f;
        return new Vector2(x, top - leading - shaped.Ascent - line * shaped.LineHeight);
    }

    public void Draw(TextElement element, ShapedText shaped, CanvasPainter painter)
    {
        // A world canvas is seen from anywhere: its letters are drawn large enough for a near look.
        var scale = painter.PixelScale > 0f ? painter.PixelScale : 64f / MathF.Max(element.FontSize, 0.001f);
        var canvasScale = painter.Canvas.ScaleFactor;
        var material = element.Material?.Values.Version ?? -1;
        // While a text grows or shrinks it keeps its letters; once it rests they are drawn for its new size.
        var resized = scale != builtScale && (scale == lastScale || canvasScale != builtCanvasScale);
        if (stale || resized || generation != GlyphAtlas.Generation || material != builtMaterial)
        {
            builtScale = scale;
            builtCanvasScale = canvasScale;
            builtMaterial = material;
            Build(element, shaped, scale);
            // The atlas may have run full on the way; then the first letters have to be fetched again.
            if (generation != GlyphAtlas.Generation) Build(element, shaped, scale);
        }

        if (scale != builtScale) Canvases.MarkChanged(element.Transform);
        lastScale = scale;

        painter.Snap(new Vector2(element.Area.Rect.x, element.Area.Rect.YMax));
        foreach (var piece in pieces)
        {
            if (piece.IsOwnColor) painter.Add(piece.Texture, piece.Quad, piece.Color);
            else painter.Add(piece.Texture, piece.Quad);
        }
    }

    private void Build(TextElement element, ShapedText shaped, float scale)
    {
        stale = false;
        generation = GlyphAtlas.Generation;
        TextElement.MeshBuilds++;
        pieces.Clear();
        var style = new TextLook(element.Material, element.FontSize);
        if (style.HasShadow) AddLetters(element, shaped, scale, style.OutlineWidth, style.ShadowSoftness, style.ShadowOffset, style.ShadowColor);
        if (style.OutlineWidth > 0f) AddLetters(element, shaped, scale, style.OutlineWidth, 0f, default, style.OutlineColor);
        AddLetters(element, shaped, scale, 0f, 0f, default, null);
        AddSprites(element, shaped);
    }

    private void AddLetters(TextElement element, ShapedText shaped, float scale, float outline, float softness, Vector2 offset, Color? color)
    {
        var area = element.Area.Rect;
        var origin = new Vector2(area.x, area.YMax);
        var bold = element.Font!.Bold;
        var line = -1;
        var start = default(Vector2);
        foreach (var glyph in shaped.Glyphs)
        {
            if (glyph.Line != line) start = LineStart(element, shaped, line = glyph.Line) - origin + offset;

            // Letters begin on a quarter of a pixel and stand on a whole one.
            float x = (start.x + glyph.X) * scale, y = MathF.Round((start.y - glyph.Y) * scale);
            var whole = MathF.Floor(x + 0.125f);
            var step = MathF.Floor((x + 0.125f - whole) * 4f) * 0.25f;
            var cell = GlyphAtlas.Get(glyph.Face, glyph.Glyph, element.FontSize * scale, step, outline * scale, softness * scale, bold);
            if (cell.IsEmpty) continue;

            var page = GlyphAtlas.Page(cell.Page);
            var left = origin.x + (whole + cell.Left * cell.Scale) / scale;
            var top = origin.y + (y + cell.Top * cell.Scale) / scale;
            var unit = cell.Scale / scale;
            // The drawn glyph's first row is its upper one.
            pieces.Add(new TextPiece(page, new GraphicQuad(
                left, top - cell.Height * unit, left + cell.Width * unit, top,
                (float)cell.X / page.Width, (float)(cell.Y + cell.Height) / page.Height,
                (float)(cell.X + cell.Width) / page.Width, (float)cell.Y / page.Height), color is not null, color ?? default));
        }
    }

    private void AddSprites(TextElement element, ShapedText shaped)
    {
        foreach (var character in shaped.Characters)
        {
            if (character.Sprite is not { Texture: { } texture } sprite) continue;
            var start = LineStart(element, shaped, character.Line);
            var from = sprite.TextureArea;
            pieces.Add(new TextPiece(texture, new GraphicQuad(
                start.x + character.Left, start.y - shaped.Descent, start.x + character.Right, start.y + shaped.Ascent,
                from.x, from.y, from.XMax, from.YMax), true, Color.White));
        }
    }
}
