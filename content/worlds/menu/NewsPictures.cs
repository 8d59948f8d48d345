using System;
using System.Collections.Generic;
using Engine;
using SkiaSharp;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content.Menu;

/// <summary>Creates the textures of the notice board. Only the splash scene uses them, so they are unloaded together with it.</summary>
internal static class NewsPictures
{
    private const int Cell = 256;

    private static Dictionary<string, Sprite>? pictures;

    static NewsPictures() => CleanStart.Register(static () => pictures = null);

    public static Sprite Get(string name) => (pictures ??= Draw())[name];

    private static Dictionary<string, Sprite> Draw()
    {
        var sheet = new PictureSheet(Cell);
        // Small images keep a margin within their cells of the sheet, because the neighbouring images fill theirs completely.
        var small = new Rect(0.06f, 0.06f, 0.88f, 0.88f);
        sheet.AddFrame("Frame", 0.25f, 48f, static p => p
            .Layer(p.Bar(-0.96f, -0.94f, 0.96f, 0.97f, 0.10f).Op(p.Bar(-0.64f, -0.62f, 0.64f, 0.65f, 0.05f), SKPathOp.Difference)!,
                Color.Lerp(Wood, Ink, 0.25f), 0.022f, isFolded: false)
            .Line(p.Bar(-0.80f, -0.78f, 0.80f, 0.81f, 0.07f), Color.Lerp(Wood, Cream, 0.25f), 0.03f));
        sheet.AddPiece("Light", new Rect(0.01f, 0.01f, 0.98f, 0.98f), static p => Rings(p, 0f, 1f, Cream, 0.035f));
        sheet.AddPiece("Curtain", new Rect(0.05f, 0.05f, 0.9f, 0.9f), Folds);
        sheet.AddPiece("Pin", small, static p => p.Layer(p.Disc(0f, 0f, 0.56f), Gold, 0.05f).Paint(p.Disc(-0.12f, 0.14f, 0.20f), Cream));
        sheet.AddPiece("RedPin", small, static p => p.Layer(p.Disc(0f, 0f, 0.56f), Red, 0.05f).Paint(p.Disc(-0.12f, 0.14f, 0.20f), Cream));
        sheet.AddPiece("Right", small, static p => Arrow(p, 1f));
        sheet.AddPiece("Left", small, static p => Arrow(p, -1f));
        return sheet.Cut();
    }

    /// <summary>Draws the light of a lamp above as many transparent discs of decreasing size.</summary>
    private static void Rings(PaperPicture p, float x, float y, Color color, float strength)
    {
        const int rings = 28;
        for (var i = 0; i < rings; i++) p.Paint(p.Disc(x, y, 1.96f * (i + 1) / rings), color.WithAlpha(strength));
    }

    private static void Arrow(PaperPicture p, float way) =>
        p.Layer(p.Disc(0f, 0f, 0.80f), Slate).Line(p.Open(-0.14f * way, 0.36f, 0.22f * way, 0f, -0.14f * way, -0.36f), Cream, 0.18f);

    /// <summary>Draws shaded white cloth, which can be tinted in any colour.</summary>
    private static void Folds(PaperPicture p)
    {
        const int folds = 6, steps = 10;
        for (var i = 0; i < folds * steps; i++)
        {
            var left = -1f + 2f * i / (folds * steps);
            var shade = 0.62f + 0.38f * MathF.Sin(i % steps * MathF.PI / steps);
            p.Paint(p.Bar(left, -1f, left + 2.2f / (folds * steps), 1f), new Color(shade, shade, shade));
        }
    }
}
