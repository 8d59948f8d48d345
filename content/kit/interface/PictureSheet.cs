using System;
using System.Collections.Generic;
using Engine;
using SkiaSharp;

namespace Vimbrel.Content;

/// <summary>Many small pictures on one sheet, so that a whole interface is drawn in one go.</summary>
/// <param name="cell">The width and height of each, in pixels.</param>
internal sealed class PictureSheet(int cell)
{
    private const int Width = 2048;

    private readonly List<(string Name, Action<PaperPicture> Draw, Rect Part, float Edge, float Shown)> pictures = [];

    public void Add(string name, Action<PaperPicture> draw) => AddPiece(name, new Rect(0f, 0f, 1f, 1f), draw);

    /// <summary>A picture that meets others of its kind without a gap: only a part of what is drawn counts,
    /// in shares from the lower left.</summary>
    public void AddPiece(string name, Rect part, Action<PaperPicture> draw) => pictures.Add((name, draw, part, 0f, 0f));

    /// <summary>A picture to be stretched. Its edges take a share of it, and are always shown in one size.</summary>
    public void AddFrame(string name, float edge, float shown, Action<PaperPicture> draw) =>
        pictures.Add((name, draw, new Rect(0f, 0f, 1f, 1f), edge * cell, shown));

    /// <summary>Draws everything, and answers the pictures under their names.</summary>
    public Dictionary<string, Sprite> Cut()
    {
        var sprites = new Dictionary<string, Sprite>();
        Cut(0, pictures.Count, Width, sprites);
        return sprites;
    }

    /// <summary>The same for large pictures that are seldom seen together: each has a sheet of its own, which fills memory only while
    /// somebody looks at it.</summary>
    public Dictionary<string, Sprite> CutApart()
    {
        var sprites = new Dictionary<string, Sprite>();
        for (var i = 0; i < pictures.Count; i++) Cut(i, 1, cell, sprites).IsKeptPacked = true;
        return sprites;
    }

    private Texture2D Cut(int first, int count, int width, Dictionary<string, Sprite> sprites)
    {
        int columns = width / cell, height = (count + columns - 1) / columns * cell;
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        for (var i = 0; i < count; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(i % columns * cell, i / columns * cell);
            surface.Canvas.ClipRect(new SKRect(0f, 0f, cell, cell));
            pictures[first + i].Draw(new PaperPicture(surface.Canvas, cell));
            surface.Canvas.Restore();
        }

        var texels = new byte[width * height * 4];
        using var drawn = surface.Snapshot();
        TextureImport.NextAsset = TextureImport.TextureAsset.Atlas;
        var sheet = PaintedTexture.Make("Interface", width, height);
        unsafe
        {
            fixed (byte* target = texels) drawn.ReadPixels(info.WithAlphaType(SKAlphaType.Unpremul), (nint)target);
        }

        sheet.SetRegion(0, 0, width, height, texels, -width * 4);
        for (var i = 0; i < count; i++)
        {
            var (name, _, part, edge, shown) = pictures[first + i];
            var place = new Rect((i % columns + part.x) * cell, height - (i / columns + 1 - part.y) * cell, part.width * cell,
                part.height * cell);
            sprites.Add(name, new Sprite(sheet, place, new Vector2(0.5f, 0.5f), edge > 0f
                ? 100f * edge / shown : 100f, new Vector4(edge, edge, edge, edge)) { Name = name });
        }

        return sheet;
    }
}
