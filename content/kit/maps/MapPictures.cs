using System;
using System.Collections.Generic;
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>The pages of the book of maps, and what stands up on them.</summary>
internal static class MapPictures
{
    private static Dictionary<string, Sprite>? pictures;

    static MapPictures() => CleanStart.Register(static () => pictures = null);

    public static Sprite Get(string name) => (pictures ??= Draw())[name];

    private static Dictionary<string, Sprite> Draw()
    {
        var small = new PictureSheet(128);
        small.Add("Stitch", static p => p.Layer(p.Bar(-0.85f, -0.26f, 0.85f, 0.26f, 0.26f), Red, 0.05f));
        small.Add("Knight", static p => p.Layer(p.Bar(-0.34f, -0.9f, 0.34f, -0.02f, 0.16f), Slate).Layer(p.Disc(0f, 0.28f, 0.42f), Tin)
            .Paint(p.Bar(-0.26f, 0.22f, 0.26f, 0.36f, 0.05f), Ink)
            .Strip(p.Smooth(-0.30f, -0.08f, 0.34f, -0.12f, 0.86f, 0.10f), Red, 0.17f));
        small.Add("Mouse", static p => p.Line(p.Smooth(-0.55f, -0.5f, -0.88f, -0.3f, -0.8f, 0.15f), Rose, 0.08f)
            .Layer(p.Round(-0.7f, -0.62f, -0.5f, 0.05f, 0f, 0.2f, 0.25f, -0.62f), Tin)
            .Layer(p.Round(-0.1f, 0f, 0.05f, 0.42f, 0.45f, 0.38f, 0.92f, 0f, 0.4f, -0.16f), Tin).Layer(p.Disc(0.08f, 0.46f, 0.24f), Rose)
            .Paint(p.Disc(0.48f, 0.17f, 0.08f), Ink).Paint(p.Disc(0.86f, 0.02f, 0.08f), Red));
        foreach (var (place, draw) in Places) small.Add(place, draw);

        var large = new PictureSheet(1024);
        foreach (var (world, palette) in new[]
        {
            (World.Thehub, Palette.Dusk), (World.ZevezozIziva, Palette.Meadow), (World.ClockworkTown, Palette.Clockwork),
            (World.TheHollow, Palette.Hollow)
        })
            large.AddPiece($"Page/{world}", new Rect(0f, 0.21875f, 1f, 0.5625f), p => Page(p, world, palette));
        return new Dictionary<string, Sprite>([.. small.Cut(), .. large.Cut()]);
    }

    /// <summary>Each place by what one remembers of it.</summary>
    private static readonly (string Place, Action<PaperPicture> Draw)[] Places =
    [
        ("W00_L01", static p => p.Layer(p.Bar(-0.5f, -0.7f, 0.5f, 0.1f), Wood).Layer(p.Polygon(-0.75f, 0.05f, 0f, 0.8f, 0.75f, 0.05f), Red)
            .Paint(p.Disc(0f, 0.28f, 0.14f), Gold)),
        ("W00_L00", static p => p.Layer(p.Polygon(-0.8f, -0.6f, -0.6f, 0.5f, 0.6f, 0.5f, 0.8f, -0.6f), Red)
            .Layer(p.Polygon(-0.2f, -0.6f, 0f, 0.5f, 0.2f, -0.6f), Gold).Layer(p.Bar(-0.7f, 0.42f, 0.7f, 0.64f, 0.08f), Cream)),
        ("ZevezozIziva", static p => Tree(p, Red)),
        ("ClockworkTown", static p => Gear(p, Gold)),
        ("TheHollow", static p => p.Layer(p.Disc(0f, 0f, 0.8f), Violet).Layer(p.Disc(0.05f, -0.05f, 0.56f), Ink)
            .Paint(p.Disc(0.1f, -0.1f, 0.2f), Rose)),
        ("W01_L01", static p => Tree(p, Red)),
        ("W01_L02", static p => p.Layer(p.Round(-0.9f, -0.6f, -0.7f, 0.5f, 0.7f, 0.5f, 0.9f, -0.6f), Green)
            .Layer(p.Disc(0f, -0.2f, 0.36f), Ink).Paint(p.Disc(-0.12f, -0.16f, 0.06f), Gold).Paint(p.Disc(0.12f, -0.16f, 0.06f), Gold)),
        ("W01_L05", static p => p.Layer(p.Round(-0.9f, 0f, -0.4f, 0.55f, 0.8f, 0.4f, 0.85f, -0.4f, -0.3f, -0.6f), Blue)
            .Layer(p.Disc(-0.1f, 0f, 0.24f), Green).Paint(p.Disc(-0.02f, 0.08f, 0.08f), Rose)),
        ("W01_L04", static p => p.Layer(p.Rays(0f, 0f, 12, 0.85f, 0.5f, 0.55f), Rose).Layer(p.Disc(0f, 0f, 0.42f), Cream)
            .Line(p.Open(0f, 0.26f, 0f, 0f, 0.2f, -0.08f), Ink, 0.08f)),
        ("W01_L03", static p => p.Layer(p.Polygon(-0.3f, -0.8f, -0.2f, 0.2f, 0.2f, 0.2f, 0.3f, -0.8f), Cream)
            .Layer(p.Rays(0f, 0.2f, 4, 0.75f, 0.12f, 0.28f), Gold).Paint(p.Disc(0f, 0.2f, 0.08f), Ink)),
        ("W01_L06", static p => p.Layer(p.Bar(-0.7f, -0.7f, -0.5f, 0.7f, 0.05f), Wood).Layer(p.Bar(0.5f, -0.7f, 0.7f, 0.7f, 0.05f), Wood)
            .Layer(p.Bar(-0.5f, -0.45f, 0.5f, 0.5f), Red).Line(p.Open(-0.5f, 0.2f, 0.5f, 0.2f), Cream, 0.07f)
            .Line(p.Open(-0.5f, -0.1f, 0.5f, -0.1f), Gold, 0.07f)),
        ("W02_L01", static p => p.Layer(p.Bar(-0.75f, -0.45f, 0.75f, 0.35f, 0.2f), Red)
            .Paint(p.Bar(-0.55f, -0.02f, -0.2f, 0.2f, 0.05f), Cream).Paint(p.Bar(0.2f, -0.02f, 0.55f, 0.2f, 0.05f), Cream)
            .Layer(p.Disc(-0.4f, -0.5f, 0.2f), Ink).Layer(p.Disc(0.4f, -0.5f, 0.2f), Ink)),
        ("W02_L02", static p => Gear(p, Tin)),
        ("W02_L03", static p => p.Layer(p.Disc(0f, 0.15f, 0.55f), Gold).Layer(p.Bar(-0.22f, -0.75f, 0.22f, -0.3f, 0.05f), Tin)
            .Line(p.Open(-0.15f, -0.3f, 0f, 0.2f, 0.15f, -0.3f), Red, 0.06f)),
        ("W02_L04", static p => p.Layer(p.Bar(-0.8f, -0.7f, -0.1f, 0.6f), Wood).Layer(p.Bar(0.1f, -0.7f, 0.8f, 0.6f), Wood)
            .Paint(p.Bar(-0.8f, -0.7f, 0.8f, -0.25f), Blue)),
        ("W02_L05", static p => p.Layer(p.Bar(-0.06f, -0.75f, 0.06f, 0.6f), Tin).Strip(p.Open(-0.7f, 0.35f, 0.7f, 0.6f), Gold, 0.12f)
            .Layer(p.Polygon(-0.95f, -0.1f, -0.45f, -0.1f, -0.7f, 0.35f), Red)
            .Layer(p.Polygon(0.45f, 0.15f, 0.95f, 0.15f, 0.7f, 0.6f), Cream)),
        ("W02_L06", static p => p.Layer(p.Polygon(-0.36f, -0.8f, -0.24f, 0.4f, 0.24f, 0.4f, 0.36f, -0.8f), Red)
            .Layer(p.Disc(0.1f, 0.62f, 0.2f), Cream).Layer(p.Disc(0.4f, 0.74f, 0.15f), Cream)),
        ("W03_L01", static p =>
        {
            for (var i = 0; i < 4; i++)
                p.Layer(p.Bar(-0.8f + i * 0.4f, -0.75f, -0.38f + i * 0.4f, 0.6f - i * 0.36f), Color.Lerp(Violet, Ink, i * 0.22f));
        }),
        ("W03_L02", static p => p.Strip(p.Smooth(-0.85f, -0.3f, 0f, 0.35f, 0.85f, -0.3f), Gold, 0.22f)
            .Layer(p.Disc(0f, 0.6f, 0.16f), Cream)),
        ("W03_L03", static p => p.Layer(p.Round(-0.6f, 0.6f, 0.6f, 0.6f, 0.55f, -0.5f, 0f, -0.9f, -0.55f, -0.5f), Cream)
            .Paint(p.Disc(-0.24f, 0.12f, 0.13f), Ink).Paint(p.Disc(0.24f, 0.12f, 0.13f), Ink)
            .Line(p.Smooth(-0.28f, -0.36f, 0f, -0.22f, 0.28f, -0.36f), Red, 0.08f)),
    ];

    private static void Tree(PaperPicture p, Color fruit) =>
        p.Layer(p.Bar(-0.11f, -0.85f, 0.11f, 0f), Wood).Layer(p.Disc(0f, 0.2f, 0.58f), Green).Paint(p.Disc(-0.25f, 0.3f, 0.1f), fruit)
            .Paint(p.Disc(0.2f, 0.05f, 0.1f), fruit).Paint(p.Disc(0.15f, 0.5f, 0.1f), fruit);

    private static void Gear(PaperPicture p, Color metal) =>
        p.Layer(p.Rays(0f, 0f, 9, 0.84f, 0.62f, 0.5f), metal).Layer(p.Disc(0f, 0f, 0.28f), Ink, 0.02f);

    /// <summary>A page that stands up: paper, sky, and three rows of card before each other.</summary>
    private static void Page(PaperPicture p, World world, Palette palette)
    {
        var page = p.Bar(-0.94f, -0.52f, 0.94f, 0.52f, 0.03f);
        p.Layer(page, Cream, 0.01f, isFolded: false);
        p.Within(p.Bar(-0.90f, -0.48f, 0.90f, 0.48f, 0.02f), () =>
        {
            p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f), Color.Lerp(palette.Sky[1], Cream, 0.25f));
            p.Paint(p.Disc(0.58f, 0.30f, 0.11f), Color.Lerp(Gold, Cream, 0.5f));
            for (var row = 0; row < 3; row++) Row(p, world, palette, row);
        });
        // The book's fold.
        p.Paint(p.Bar(-0.004f, -0.52f, 0.004f, 0.52f), Ink.WithAlpha(0.28f));
    }

    private static void Row(PaperPicture p, World world, Palette palette, int row)
    {
        var color = Color.Lerp(palette.Leaves, palette.Sky[2], 0.62f - row * 0.24f);
        var foot = 0.02f - row * 0.20f;
        if (world == World.ClockworkTown)
        {
            for (var i = 0; i < 6; i++) p.Layer(p.Rays(-1f + i * 0.42f + row * 0.13f, foot - 0.12f, 11, 0.26f, 0.21f, 0.5f), color, 0.008f);
        }
        else if (world == World.TheHollow)
        {
            // Everything leads down into one hole.
            p.Layer(p.Disc(0f, -0.05f, 0.62f - row * 0.19f), Color.Lerp(color, Ink, 0.25f + row * 0.25f), 0.01f);
        }
        else
        {
            var shift = row * 0.21f;
            p.Layer(p.Round(-1.3f, -0.8f, -1.2f + shift, foot, -0.7f + shift, foot + 0.16f, -0.25f + shift, foot - 0.04f, 0.2f + shift,
                foot + 0.14f, 0.7f + shift, foot - 0.02f, 1.3f, foot + 0.1f, 1.3f, -0.8f), color, 0.008f);
        }
    }
}
