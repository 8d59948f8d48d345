using System;
using System.Collections.Generic;
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Images of the load screen's maps: the pages, and the icons of locations and figures.</summary>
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
        small.Add("Sails", static p => p.Layer(p.Rays(0f, 0f, 4, 0.8f, 0.12f, 0.28f), Gold).Paint(p.Disc(0f, 0f, 0.1f), Ink));
        small.Add("Tie", static p => p.Paint(p.Bar(-0.14f, -0.8f, 0.14f, 0.8f, 0.06f), Ink.WithAlpha(0.5f))
            .Paint(p.Bar(-1f, 0.38f, 1f, 0.52f), Ink.WithAlpha(0.6f)).Paint(p.Bar(-1f, -0.52f, 1f, -0.38f), Ink.WithAlpha(0.6f)));
        small.Add("Wind-up man", static p => p.Layer(p.Bar(-0.4f, -0.9f, 0.4f, 0.1f, 0.2f), Red).Layer(p.Disc(0f, 0.34f, 0.38f), Cream)
            .Layer(p.Bar(-0.34f, 0.56f, 0.34f, 0.92f, 0.05f), Ink).Paint(p.Disc(-0.13f, 0.36f, 0.06f), Ink)
            .Paint(p.Disc(0.13f, 0.36f, 0.06f), Ink).Line(p.Open(0.4f, -0.4f, 0.62f, -0.4f), Gold, 0.09f)
            .Layer(p.Disc(0.74f, -0.4f, 0.17f), Gold));
        foreach (var (place, draw) in Places) small.Add(place, draw);

        var large = new PictureSheet(1024);
        large.AddPiece("Floor", new Rect(0f, 0.21875f, 1f, 0.5625f), Floor);
        foreach (var (world, palette) in new[]
        {
            (World.Thehub, Palette.Dusk), (World.ZevezozIziva, Palette.Meadow), (World.ClockworkTown, Palette.Clockwork),
            (World.TheHollow, Palette.Hollow)
        })
            large.AddPiece($"Page/{world}", new Rect(0f, 0.21875f, 1f, 0.5625f), p => Page(p, world, palette));
        return new Dictionary<string, Sprite>([.. small.Cut(), .. large.CutApart()]);
    }

    /// <summary>The icons of all locations. Each one shows the location's most memorable feature.</summary>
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
        // The mill's sails are a separate image, because they rotate.
        ("W01_L03", static p => p.Layer(p.Polygon(-0.34f, -0.8f, -0.22f, 0.2f, 0f, 0.42f, 0.22f, 0.2f, 0.34f, -0.8f), Cream)
            .Paint(p.Bar(-0.1f, -0.8f, 0.1f, -0.45f, 0.04f), Wood)),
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

    /// <summary>Draws the floorboards of the attic in the light of a lamp.</summary>
    private static void Floor(PaperPicture p)
    {
        const int boards = 7, rings = 5;
        p.Paint(p.Bar(-1f, -1f, 1f, 1f), Ink);
        for (var board = 0; board < boards; board++)
        {
            var low = -0.5625f + board * 1.125f / boards;
            p.Paint(p.Bar(-1f, low, 1f, low + 1.125f / boards - 0.006f), Color.Lerp(Wood, Ink, 0.66f + board % 3 * 0.05f));
            p.Paint(p.Bar(-0.7f + board * 0.37f % 1.5f, low, -0.694f + board * 0.37f % 1.5f, low + 0.16f), Ink);
        }

        for (var ring = 0; ring < rings; ring++) p.Paint(p.Disc(-0.55f, 0.42f, 1.25f - ring * 0.22f), Gold.WithAlpha(0.055f));
    }

    /// <summary>Draws a map page: paper, sky, and layers of card that belong to its world.</summary>
    private static void Page(PaperPicture p, World world, Palette palette)
    {
        var page = p.Bar(-0.94f, -0.52f, 0.94f, 0.52f, 0.03f);
        p.Layer(page, Cream, 0.01f, isFolded: false);
        p.Within(p.Bar(-0.90f, -0.48f, 0.90f, 0.48f, 0.02f), () =>
        {
            p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f), Color.Lerp(palette.Sky[1], Cream, 0.25f));
            if (world != World.TheHollow) p.Paint(p.Disc(0.58f, 0.30f, 0.11f), Color.Lerp(Gold, Cream, 0.5f));
            if (world == World.Thehub) Theatre(p, palette);
            else if (world == World.TheHollow) Hole(p, palette);
            else
                for (var row = 0; row < 3; row++) Row(p, world, palette, row);
        });
        // Draws the fold in the middle of the book of maps.
        p.Paint(p.Bar(-0.004f, -0.52f, 0.004f, 0.52f), Ink.WithAlpha(0.28f));
    }

    /// <summary>
    /// Draws the theatre as a cross-section: the attic at the top, the stage in the middle, one world in each wing, and a hole below.
    /// </summary>
    private static void Theatre(PaperPicture p, Palette palette)
    {
        p.Layer(p.Round(-1.3f, -0.9f, -1.2f, -0.12f, -0.5f, -0.02f, 0.4f, -0.1f, 1.2f, 0f, 1.3f, -0.9f),
            Color.Lerp(palette.Leaves, Ink, 0.2f), 0.008f);
        p.Layer(p.Polygon(-0.4f, 0.16f, 0f, 0.475f, 0.4f, 0.16f), Red, 0.008f, isFolded: false);
        p.Layer(p.Bar(-0.84f, -0.19f, 0.84f, 0.2f), Color.Lerp(Wood, Cream, 0.25f), 0.008f, isFolded: false);

        // Draws the floorboards of the attic below the roof.
        p.Layer(p.Polygon(-0.27f, 0.2f, 0f, 0.41f, 0.27f, 0.2f), Color.Lerp(Wood, Ink, 0.35f), 0.006f, isFolded: false);
        // Draws gears in the left wing of the theatre and meadows in its right wing.
        Room(p, -0.81f, -0.32f, Color.Lerp(Gold, Cream, 0.55f), () =>
        {
            p.Layer(p.Rays(-0.76f, -0.14f, 11, 0.2f, 0.16f, 0.5f), Tin, 0.006f)
                .Layer(p.Rays(-0.4f, -0.18f, 9, 0.16f, 0.12f, 0.5f), Slate, 0.006f)
                .Layer(p.Bar(-0.5f, 0.06f, -0.46f, 0.2f), Red, 0.004f);
        });
        Room(p, 0.32f, 0.81f, Color.Lerp(Blue, Cream, 0.7f), () =>
        {
            p.Layer(p.Round(0.2f, -0.4f, 0.24f, -0.04f, 0.5f, -0.1f, 0.8f, 0.02f, 1f, -0.4f), Color.Lerp(Green, Cream, 0.3f), 0.006f)
                .Layer(p.Round(0.2f, -0.4f, 0.2f, -0.16f, 0.6f, -0.06f, 0.9f, -0.2f, 1f, -0.4f), Green, 0.006f);
        });
        // Draws the stage between its curtains.
        Room(p, -0.29f, 0.29f, Color.Lerp(Violet, Ink, 0.4f), () =>
        {
            p.Paint(p.Polygon(-0.16f, -0.17f, -0.05f, 0.18f, 0.05f, 0.18f, 0.16f, -0.17f), Cream.WithAlpha(0.22f));
            p.Layer(p.Round(-0.4f, 0.3f, -0.12f, 0.22f, -0.2f, -0.02f, -0.24f, -0.3f, -0.4f, -0.3f), Red, 0.006f)
                .Layer(p.Round(0.4f, 0.3f, 0.12f, 0.22f, 0.2f, -0.02f, 0.24f, -0.3f, 0.4f, -0.3f), Red, 0.006f);
        });
        // Draws the hole in the paper below the stage.
        p.Layer(p.Bar(-0.62f, -0.5f, 0.62f, -0.21f), Color.Lerp(Violet, Ink, 0.55f), 0.006f, isFolded: false);
        p.Layer(p.Round(-0.34f, -0.34f, -0.2f, -0.24f, 0.02f, -0.27f, 0.24f, -0.23f, 0.36f, -0.36f, 0.2f, -0.46f,
            -0.1f, -0.44f, -0.26f, -0.47f), Color.Lerp(Ink, Color.Black, 0.45f), 0.007f, isFolded: false);
    }

    private static void Room(PaperPicture p, float left, float right, Color wall, Action furnish)
    {
        var room = p.Bar(left, -0.17f, right, 0.18f);
        p.Paint(room, wall).Within(room, furnish);
    }

    /// <summary>Draws a hole through all layers of the book, with light at the far end.</summary>
    private static void Hole(PaperPicture p, Palette palette)
    {
        const int layers = 5;
        for (var layer = 0; layer < layers; layer++)
        {
            var size = 1f - layer * 0.19f;
            p.Layer(p.Round(-0.86f * size, -0.1f, -0.7f * size, 0.42f * size, -0.1f, 0.5f * size, 0.6f * size, 0.46f * size,
                0.88f * size, 0.05f, 0.66f * size, -0.44f * size, 0.08f, -0.5f * size, -0.62f * size, -0.45f * size),
                Color.Lerp(Color.Lerp(palette.Leaves, Ink, 0.3f + layer * 0.1f), Violet, layer * 0.16f), 0.008f, isFolded: false);
        }

        for (var ring = 0; ring < 12; ring++)
            p.Paint(p.Disc(0.02f, -0.01f, 0.26f - ring * 0.019f), Color.Lerp(Gold, Cream, ring / 14f).WithAlpha(0.13f));
    }

    private static void Row(PaperPicture p, World world, Palette palette, int row)
    {
        var color = Color.Lerp(palette.Leaves, palette.Sky[2], 0.62f - row * 0.24f);
        var foot = 0.02f - row * 0.20f;
        if (world == World.ClockworkTown)
        {
            // The gears overlap a little, so that no gaps remain between them.
            for (var i = 0; i < 6; i++) p.Layer(p.Rays(-1f + i * 0.39f + row * 0.13f, foot - 0.12f, 11, 0.26f, 0.21f, 0.5f), color, 0.008f);
            return;
        }

        var shift = row * 0.21f;
        p.Layer(p.Round(-1.3f, -0.8f, -1.2f + shift, foot, -0.7f + shift, foot + 0.16f, -0.25f + shift, foot - 0.04f, 0.2f + shift,
            foot + 0.14f, 0.7f + shift, foot - 0.02f, 1.3f, foot + 0.1f, 1.3f, -0.8f), color, 0.008f);
    }
}
