using System;
using System.Collections.Generic;
using Engine;
using SkiaSharp;

namespace Vimbrel.Content;

/// <summary>Combines many small images in one texture, so that the interface can be drawn in few draw calls.</summary>
/// <param name="cell">Width and height of each image in pixels.</param>
internal sealed class PictureSheet(int cell)
{
    private const int Width = 2048;

    private readonly List<(string Name, Action<PaperPicture> Draw, Rect Part, float Edge, float Shown)> pictures = [];

    public void Add(string name, Action<PaperPicture> draw) => AddPiece(name, new Rect(0f, 0f, 1f, 1f), draw);

    /// <summary>
    /// Adds an image that joins others without a gap. It shows only the given rectangle of the drawing, whose coordinates run from 0 to 1,
    /// starting at the lower left.
    /// </summary>
    public void AddPiece(string name, Rect part, Action<PaperPicture> draw) => pictures.Add((name, draw, part, 0f, 0f));

    /// <summary>
    /// Adds an image that can be stretched, except for its borders. <paramref name="edge"/> is the width of the borders as a fraction of
    /// the image, <paramref name="shown"/> the size at which they are always displayed.
    /// </summary>
    public void AddFrame(string name, float edge, float shown, Action<PaperPicture> draw) =>
        pictures.Add((name, draw, new Rect(0f, 0f, 1f, 1f), edge * cell, shown));

    /// <summary>Draws all images into one texture and returns the sprites by name.</summary>
    public Dictionary<string, Sprite> Cut()
    {
        var sprites = new Dictionary<string, Sprite>();
        Cut(0, pictures.Count, Width, sprites);
        return sprites;
    }

    /// <summary>
    /// Like <see cref="Cut()"/>, but draws each image into its own texture, which only takes memory while it is shown. For large images
    /// that are rarely shown together.
    /// </summary>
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
