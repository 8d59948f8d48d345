using System;
using System.IO;
using Engine;
using SkiaSharp;

namespace Vimbrel.Content;

/// <summary>Draws the icon of the program and its window: the knight's head in front of a piece of blue card.</summary>
public static class ProgramIcon
{
    private const int LargestBitmap = 64;

    private static readonly int[] Sizes = [16, 24, 32, 48, 64, 128, 256];

    private static readonly Color White = new(0.98f, 0.97f, 0.94f), Shade = new(0.79f, 0.82f, 0.90f), Trim = new(0.35f, 0.45f, 0.72f),
        Ground = new(0.16f, 0.30f, 0.52f);

    /// <summary>Writes an icon file (.ico) with all sizes.</summary>
    public static void Save(string path)
    {
        using var file = new BinaryWriter(File.Create(path));
        var pictures = Array.ConvertAll(Sizes, static size => size > LargestBitmap ? Png(size) : Bitmap(size));
        file.Write([0, 0, 1, 0]);
        file.Write((short)pictures.Length);
        var place = 6 + 16 * pictures.Length;
        for (var i = 0; i < pictures.Length; i++)
        {
            // A side of 256 pixels is written as 0.
            file.Write([(byte)Sizes[i], (byte)Sizes[i], 0, 0, 1, 0, 32, 0]);
            file.Write(pictures[i].Length);
            file.Write(place);
            place += pictures[i].Length;
        }

        foreach (var picture in pictures) file.Write(picture);
    }

    private static byte[] Png(int size)
    {
        using var drawn = Draw(size);
        using var packed = drawn.Encode(SKEncodedImageFormat.Png, 100);
        return packed.ToArray();
    }

    /// <summary>Returns the format that older programs need for small icons: the rows from bottom to top, and an unused mask.</summary>
    private static byte[] Bitmap(int size)
    {
        using var drawn = Draw(size);
        var row = size * 4;
        var maskRow = (size + 31) / 32 * 4;
        var picture = new byte[40 + (row + maskRow) * size];
        using (var header = new BinaryWriter(new MemoryStream(picture)))
        {
            header.Write(40);
            header.Write(size);
            header.Write(size * 2);
            header.Write([1, 0, 32, 0]);
        }

        var info = new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul);
        unsafe
        {
            fixed (byte* target = picture)
                for (var y = 0; y < size; y++)
                    drawn.ReadPixels(info with { Height = 1 }, (nint)target + 40 + (size - 1 - y) * row, row, 0, y);
        }

        return picture;
    }

    private static SKImage Draw(int size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var picture = new PaperPicture(surface.Canvas, size);
        if (size < 24) DrawSmall(picture);
        else DrawLarge(picture);
        return surface.Snapshot();
    }

    private static void DrawLarge(PaperPicture p)
    {
        const float edge = 0.02f;
        p.Layer(p.Bar(-0.95f, -0.93f, 0.95f, 0.97f, 0.22f), Ground, edge, isFolded: false);
        var scarf = p.Polygon(-0.57f, -0.46f, 0.57f, -0.46f, 0.70f, -0.70f, 0.28f, -0.86f, -0.28f, -0.86f, -0.70f, -0.70f);
        p.Layer(scarf, PaperPicture.Red, edge);
        p.Layer(p.Polygon(-0.54f, 0.18f, 0.54f, 0.18f, 0.50f, -0.38f, 0.20f, -0.64f, -0.20f, -0.64f, -0.50f, -0.38f), Shade, edge);
        p.Paint(p.Polygon(-0.48f, 0.10f, 0.48f, 0.10f, 0.44f, -0.32f, 0f, -0.40f, -0.44f, -0.32f), PaperPicture.Ink);
        foreach (var side in (float[])[-1f, 1f])
            p.Paint(p.Polygon(0.11f * side, -0.14f, 0.235f * side, 0.05f, 0.36f * side, -0.14f, 0.235f * side, -0.32f), PaperPicture.Cream);
        p.Layer(p.Polygon(0f, 0.88f, 0.74f, 0.14f, 0f, 0.00f, -0.74f, 0.14f), White, edge, isFolded: false);
        p.Paint(p.Polygon(0f, 0.86f, 0.72f, 0.14f, 0f, 0.00f), Shade);
        p.Paint(p.Polygon(-0.76f, 0.13f, 0f, -0.02f, 0f, 0.15f, -0.65f, 0.28f), Trim);
        p.Paint(p.Polygon(0.76f, 0.13f, 0f, -0.02f, 0f, 0.15f, 0.65f, 0.28f), Color.Lerp(Trim, PaperPicture.Ink, 0.25f));
    }

    /// <summary>Draws the smallest icon, with fewer shapes whose edges lie between its 16 pixels.</summary>
    private static void DrawSmall(PaperPicture p)
    {
        p.Paint(p.Bar(-1f, -1f, 1f, 1f, 0.25f), Ground);
        p.Paint(p.Polygon(-0.625f, -0.5f, 0.625f, -0.5f, 0.875f, -0.875f, -0.875f, -0.875f), PaperPicture.Red);
        p.Paint(p.Bar(-0.625f, -0.375f, 0.625f, 0.125f), PaperPicture.Ink);
        p.Paint(p.Polygon(-0.625f, -0.25f, -0.375f, -0.375f, 0.375f, -0.375f, 0.625f, -0.25f, 0.25f, -0.625f, -0.25f, -0.625f), White);
        p.Paint(p.Bar(-0.375f, -0.25f, -0.125f, 0f), PaperPicture.Cream);
        p.Paint(p.Bar(0.125f, -0.25f, 0.375f, 0f), PaperPicture.Cream);
        p.Paint(p.Polygon(0f, 1f, 0.75f, 0.25f, -0.75f, 0.25f), White);
        p.Paint(p.Polygon(0f, 1f, 0.75f, 0.25f, 0f, 0.25f), Shade);
        p.Paint(p.Polygon(-0.875f, 0.125f, -0.75f, 0.375f, 0.75f, 0.375f, 0.875f, 0.125f), Trim);
    }
}
