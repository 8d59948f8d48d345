using System;
using Engine;
using SkiaSharp;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>The video before the main menu, in which the lamp behind the stage is lit. It lasts one second.</summary>
internal static class SplashFilm
{
    private const int Width = 480, Height = 270, PicturesPerSecond = 30, Pictures = 30;

    public static byte[] Record()
    {
        var film = new AviWriter(Width, Height, PicturesPerSecond);
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var surface = SKSurface.Create(info);
        var texels = new byte[info.BytesSize];
        for (var i = 0; i < Pictures; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.Clear(SKColors.Black);
            // Drawings are square, but the video is wide, so only the middle of the drawing is visible.
            surface.Canvas.Translate(0f, (Height - Width) / 2f);
            Draw(new PaperPicture(surface.Canvas, Width), (i + 1f) / Pictures);
            surface.Canvas.Restore();
            using var drawn = surface.Snapshot();
            unsafe
            {
                fixed (byte* target = texels) drawn.ReadPixels(info, (nint)target);
            }

            film.Add(texels);
        }

        return film.ToArray();
    }

    private static void Draw(PaperPicture p, float t)
    {
        // The lamp flickers before it burns steadily.
        var light = Math.Clamp(t * 1.6f - 0.2f, 0f, 1f) * (t < 0.5f ? 0.6f + 0.4f * MathF.Sin(t * 60f) : 1f);
        for (var ring = 4; ring >= 0; ring--) p.Paint(p.Disc(0f, 0.1f, (0.18f + ring * 0.16f) * light), Gold.WithAlpha(0.16f * light));
        p.Line(p.Open(0f, 0.6f, 0f, 0.24f), Slate, 0.02f);
        p.Layer(p.Polygon(-0.12f, 0.12f, -0.05f, 0.24f, 0.05f, 0.24f, 0.12f, 0.12f), Color.Lerp(Ink, Red, 0.3f + 0.7f * light));
        p.Paint(p.Disc(0f, 0.1f, 0.05f), Color.Lerp(Slate, Cream, light));
    }
}
