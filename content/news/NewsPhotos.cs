/*
 * Holds drawing routines that NewsStand runs to make the notice board's photos, icons, logo and
 * video frames. The two tables pair a file name with a routine, and NewsStand chooses the image
 * size and background. In all of them x runs from -1 to 1 and y points up; a photo of 960 by 540
 * shows y from about -0.56 to 0.56, so bars to 0.6 fill it. Shapes cover those drawn before them,
 * so the order of calls is the order of depth. Part gives a smaller picture with its own centre,
 * scale and angle.
 */
using System;
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Draws the images of the notice board's news as paper collages.</summary>
internal static class NewsPhotos
{
    private static readonly Color Night = new(0.13f, 0.15f, 0.34f), Dusk = new(0.46f, 0.30f, 0.52f), Evening = new(0.96f, 0.60f, 0.42f);
    private static readonly Color Sea = new(0.16f, 0.36f, 0.50f), Moon = new(1f, 0.90f, 0.66f), Cork = new(0.66f, 0.46f, 0.32f);

    /// <summary>
    /// The paths become keys of a dictionary filled with Add, so a repeated path would throw.
    /// Several entries share one routine and differ only in its arguments, such as 12 or 13 marks
    /// on the clock.
    /// </summary>
    public static readonly (string Path, Action<PaperPicture> Draw)[] All =
    [
        ("vimbrel/background.jpg", Board),
        ("vimbrel/thumbnail.jpg", static p => Stage(p, 0.62f, isKnight: true)),
        ("opening/thumbnail.jpg", static p => Stage(p, 0.46f, isKnight: false)),
        ("lamp-film/thumbnail.jpg", static p => Lamp(p, 0.62f)),
        ("fold-a-knight/thumbnail.jpg", Folding),
        ("lantern-bay/thumbnail.jpg", static p => Boats(p, 1)),
        ("night-boats/thumbnail.jpg", static p => Boats(p, 3)),
        ("clockmaker/thumbnail.jpg", static p => Clock(p, 12)),
        ("new-clock/thumbnail.jpg", static p => Clock(p, 13)),
    ];

    /// <summary>
    /// Icons are square, so here y also runs from -1 to 1. They are saved as PNG on a transparent
    /// ground, and the cream symbols without a disc need a darker page behind them to be seen.
    /// </summary>
    public static readonly (string Name, Action<PaperPicture> Draw)[] Icons =
    [
        ("link", static p => Disc(p, Blue).Line(p.Open(-0.30f, -0.30f, 0.26f, 0.26f), Cream, 0.15f)
            .Line(p.Open(-0.12f, 0.34f, 0.34f, 0.34f, 0.34f, -0.12f), Cream, 0.15f)),
        ("video", static p => Disc(p, Red).Paint(p.Polygon(-0.24f, 0.40f, 0.46f, 0f, -0.24f, -0.40f), Cream)),
        ("shop", static p => Disc(p, Green).Paint(p.Bar(-0.38f, -0.42f, 0.38f, 0.18f, 0.06f), Cream)
            .Line(p.Open(-0.18f, 0.16f, -0.16f, 0.42f, 0.16f, 0.42f, 0.18f, 0.16f), Cream, 0.10f)),
        ("play", static p => p.Paint(p.Polygon(-0.50f, 0.76f, 0.78f, 0f, -0.50f, -0.76f), Cream)),
        ("pause", static p => p.Paint(p.Bar(-0.60f, -0.72f, -0.14f, 0.72f, 0.08f), Cream)
            .Paint(p.Bar(0.14f, -0.72f, 0.60f, 0.72f, 0.08f), Cream)),
        ("unmute", static p => Speaker(p).Line(p.Smooth(0.30f, 0.34f, 0.44f, 0f, 0.30f, -0.34f), Cream, 0.13f)
            .Line(p.Smooth(0.54f, 0.58f, 0.76f, 0f, 0.54f, -0.58f), Cream, 0.13f)),
        ("mute", static p => Speaker(p).Line(p.Open(0.30f, 0.28f, 0.80f, -0.28f), Cream, 0.14f)
            .Line(p.Open(0.30f, -0.28f, 0.80f, 0.28f), Cream, 0.14f)),
        ("elsewhere", static p => p.Line(p.Bar(-0.74f, -0.50f, 0.74f, 0.58f, 0.12f), Cream, 0.14f)
            .Paint(p.Polygon(-0.18f, 0.30f, 0.34f, 0.04f, -0.18f, -0.22f), Cream)
            .Line(p.Open(-0.34f, -0.80f, 0.34f, -0.80f), Cream, 0.14f)),
        ("close", static p => p.Line(p.Open(-0.54f, 0.54f, 0.54f, -0.54f), Cream, 0.22f)
            .Line(p.Open(-0.54f, -0.54f, 0.54f, 0.54f), Cream, 0.22f)),
    ];

    /// <summary>Draws the game's name, each letter on its own piece of paper.</summary>
    public static void Logo(PaperPicture p)
    {
        const string name = "VIMBREL";
        for (var i = 0; i < name.Length; i++)
        {
            // Letters stand 0.266 apart and their papers are about 0.228 wide, which leaves a
            // narrow gap. The seven centres run from -0.82 to 0.776; an eighth would lie at 1.042,
            // outside the image. The angles repeat as -5, 0 and 5 degrees.
            var scrap = p.Part(-0.82f + i * 0.266f, i % 2 * 0.03f + 0.02f, 0.124f, i % 3 * 5f - 5f);
            scrap.Layer(scrap.Bar(-0.92f, -1.16f, 0.92f, 1.16f, 0.08f), i % 2 == 0 ? Red : Cream, 0.06f, isFolded: false)
                .Word(name[i..(i + 1)], 0f, 0f, 1.9f, i % 2 == 0 ? Cream : Ink);
        }
    }

    /// <summary>Draws four scraps of paper in a row.</summary>
    public static void Snippets(PaperPicture p)
    {
        Color[] colours = [Gold, Red, Cream, Blue];
        for (var i = 0; i < colours.Length; i++)
        {
            // Each scrap keeps to its own quarter of the image: the centres are -0.75, -0.25, 0.25
            // and 0.75, and no corner is further than 0.2 from its centre, even when turned.
            var snippet = p.Part(-0.75f + i * 0.5f, 0f, 0.25f, i * 25f);
            var shape = i % 2 == 0 ? snippet.Polygon(-0.6f, -0.4f, 0.6f, -0.5f, 0f, 0.6f) : snippet.Bar(-0.5f, -0.3f, 0.5f, 0.3f);
            snippet.Paint(shape, colours[i]);
        }
    }

    /// <summary>Draws a frame of the video in which a lamp swings in from the left and is lit. The time runs from 0 to 1.</summary>
    public static void Lamp(PaperPicture p, float time)
    {
        // The lamp arrives at time 0.45, starts to glow at 0.5 and is fully lit at about 0.67. The
        // thumbnail's time of 0.62 therefore shows it at 72 percent of its light.
        var arrival = Math.Clamp(time / 0.45f, 0f, 1f);
        var light = Math.Clamp((time - 0.5f) * 6f, 0f, 1f);
        // The squared rest of the way slows the lamp as it arrives: x is -1.3, outside the image,
        // at time 0, about -0.33 at 0.225, and 0 from 0.45 on.
        var x = -1.3f * (1f - arrival) * (1f - arrival);
        // The swing stays below 9 degrees and fades to nothing at about 0.91, so the lamp hangs
        // still at the end.
        var swing = MathF.Sin(time * 34f) * 9f * (1f - Math.Clamp(time * 1.1f, 0f, 1f));
        p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f), Color.Lerp(Night, Dusk, light * 0.5f));
        // Six faint discs overlap, so the glow is strongest in the middle, where all of them add
        // up. Without light their radius and opacity are both 0.
        for (var ring = 5; ring >= 0; ring--) p.Paint(p.Disc(x, 0.02f, (0.14f + ring * 0.15f) * light), Gold.WithAlpha(0.13f * light));
        Curtain(p, -1f, 0.30f);
        Curtain(p, 1f, -0.30f);
        // The pivot lies above the visible edge, so the whole lamp swings from a point out of
        // sight.
        var lamp = p.Part(x, 0.62f, 1f, swing);
        lamp.Line(lamp.Open(0f, 0f, 0f, -0.40f), Ink, 0.02f).Paint(lamp.Disc(0f, -0.62f, 0.09f), Color.Lerp(Slate, Moon, light))
            .Layer(lamp.Polygon(-0.20f, -0.62f, -0.08f, -0.40f, 0.08f, -0.40f, 0.20f, -0.62f), Color.Lerp(Slate, Red, light), 0.012f);
        // The floor comes last to cover the lower ends of the curtains.
        p.Paint(p.Bar(-1f, -0.6f, 1f, -0.44f), Wood);
    }

    private static PaperPicture Disc(PaperPicture p, Color color) => p.Layer(p.Disc(0f, 0f, 0.84f), color);

    /// <summary>
    /// Keeps to the left half, so that callers can add sound waves or a cross from x = 0.30 on.
    /// </summary>
    private static PaperPicture Speaker(PaperPicture p) =>
        p.Paint(p.Polygon(-0.80f, 0.26f, -0.50f, 0.26f, -0.06f, 0.66f, -0.06f, -0.66f, -0.50f, -0.26f, -0.80f, -0.26f), Cream);

    /// <summary>
    /// Draws a cork board with crumbs in many shades of brown. The fixed random seed makes it look the same in all images.
    /// </summary>
    private static void Board(PaperPicture p)
    {
        var chance = new RandomSource(7);
        p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f), Cork);
        for (var i = 0; i < 5200; i++)
        {
            // All crumbs share one random sequence. An added, removed or reordered draw changes
            // every crumb after it.
            var crumb = p.Part(chance.Range(-1f, 1f), chance.Range(-0.6f, 0.6f), chance.Range(0.004f, 0.013f), chance.Range(0f, 360f));
            var brown = Color.Lerp(Cork, chance.Value < 0.5f ? Ink : Cream, chance.Range(0.05f, 0.24f));
            crumb.Paint(crumb.Polygon(-1f, -0.4f, 0.2f, -0.8f, 1f, 0.2f, -0.2f, 0.8f), brown);
        }
    }

    /// <summary>Draws a stage with an open curtain and a moon on a thread, and either the knight or only his sword.</summary>
    private static void Stage(PaperPicture p, float open, bool isKnight)
    {
        Color[] sky = [Night, Dusk, Color.Lerp(Dusk, Evening, 0.55f), Evening];
        // Each bar reaches the bottom and the next one covers all but its top 0.24, which leaves
        // four bands without gaps.
        for (var i = 0; i < sky.Length; i++) p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f - i * 0.24f), sky[i]);
        p.Line(p.Open(0.30f, 0.6f, 0.30f, 0.30f), Cream.WithAlpha(0.7f), 0.006f).Layer(p.Disc(0.30f, 0.20f, 0.13f), Moon, 0.012f);
        // The outer points of both hills lie beyond the image, so only their upper outlines show.
        p.Layer(p.Round(-1.2f, -0.9f, -1.1f, -0.1f, -0.4f, 0.06f, 0.2f, -0.24f, 0.7f, -0.04f, 1.2f, -0.2f, 1.2f, -0.9f),
            Color.Lerp(Dusk, Night, 0.4f), 0.01f);
        p.Layer(p.Round(-1.3f, -0.9f, -1.1f, -0.36f, -0.2f, -0.2f, 0.5f, -0.4f, 1.1f, -0.24f, 1.3f, -0.9f), Night, 0.01f);
        if (isKnight) Knight(p.Part(-0.12f, -0.16f, 0.34f));
        else TouchPictures.Sword(p.Part(-0.08f, -0.10f, 0.42f, -18f));
        // A larger value of open brings the curtains further in: 0.62 puts their upper inner edges
        // at about 0.62 from the middle, 0.46 at about 0.71.
        Curtain(p, -1f, open * 0.62f);
        Curtain(p, 1f, -open * 0.62f);
        // The centres lie above the visible edge, so only the lower arcs show, as a scalloped
        // border. At 0.3 apart and 0.34 wide, the discs overlap slightly.
        for (var i = 0; i < 7; i++) p.Layer(p.Disc(-0.9f + i * 0.3f, 0.62f, 0.17f), Red, 0.012f);
    }

    /// <summary>
    /// The red band is drawn after body and head because it hides the seam where they meet at y =
    /// 0.06.
    /// </summary>
    private static void Knight(PaperPicture p) => p
        .Layer(p.Polygon(-0.34f, -0.9f, -0.30f, 0.06f, 0.30f, 0.06f, 0.34f, -0.9f), Tin, 0.03f)
        .Layer(p.Polygon(-0.30f, 0.06f, -0.34f, 0.62f, 0f, 0.86f, 0.34f, 0.62f, 0.30f, 0.06f), Cream, 0.03f)
        .Paint(p.Bar(-0.20f, 0.34f, 0.24f, 0.46f), Ink)
        .Layer(p.Polygon(-0.38f, 0.10f, 0.36f, 0.14f, 0.38f, -0.06f, -0.36f, -0.10f), Red, 0.03f)
        .Layer(p.Polygon(-0.30f, 0.04f, -1.10f, 0.26f, -1.22f, 0.02f, -0.34f, -0.08f), Red, 0.03f);

    /// <summary>
    /// The sign of inwards gives the direction: positive from the left edge, negative from the
    /// right. The widest fold is drawn first, so that the narrower ones leave a strip of it
    /// visible.
    /// </summary>
    private static void Curtain(PaperPicture p, float from, float inwards)
    {
        for (var fold = 4; fold >= 1; fold--)
        {
            var edge = from + inwards * fold / 4f;
            p.Layer(p.Polygon(from * 1.2f, -0.8f, edge - inwards * 0.12f, -0.8f, edge, 0.8f, from * 1.2f, 0.8f),
                Color.Lerp(Red, Ink, fold % 2 * 0.22f), 0.008f, isFolded: false);
        }
    }

    private static void Folding(PaperPicture p)
    {
        p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f), Color.Lerp(Green, Cream, 0.30f));
        for (var i = -6; i <= 6; i++) p.Line(p.Open(i * 0.16f, -0.6f, i * 0.16f, 0.6f), Cream.WithAlpha(0.25f), 0.005f);
        var sheet = p.Part(-0.42f, 0f, 0.40f, 12f);
        sheet.Layer(sheet.Bar(-0.8f, -0.8f, 0.8f, 0.8f), Cream, 0.02f, isFolded: false)
            .Line(sheet.Open(-0.8f, -0.8f, 0.8f, 0.8f), Tin, 0.03f).Line(sheet.Open(-0.8f, 0f, 0.8f, 0f), Tin, 0.03f)
            .Line(sheet.Open(0f, -0.8f, 0f, 0.8f), Tin, 0.03f);
        // The arrow leads from the creased sheet to the finished knight. Its head is a separate
        // shape, to be moved together with the end of the curve.
        p.Line(p.Smooth(0f, 0.06f, 0.12f, 0.14f, 0.24f, 0.06f), Red, 0.03f).Paint(p.Polygon(0.20f, 0.12f, 0.30f, 0.02f, 0.17f, 0.02f), Red);
        Knight(p.Part(0.62f, -0.06f, 0.40f, -4f));
    }

    private static void Boats(PaperPicture p, int boats)
    {
        for (var i = 0; i < 4; i++) p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f - i * 0.16f), Color.Lerp(Night, Sea, i * 0.28f));
        p.Layer(p.Disc(0.56f, 0.34f, 0.12f), Moon, 0.01f);
        for (var i = 0; i < boats; i++)
        {
            // A single boat is larger and near the middle. Three stand at x = -0.62, -0.04 and
            // 0.54, the second one lower, with angles of 4, 0 and -4 degrees.
            var boat = p.Part(boats == 1 ? -0.1f : -0.62f + i * 0.58f, -0.06f - i % 2 * 0.10f, boats == 1 ? 0.44f : 0.28f, 4f - i * 4f);
            for (var ring = 3; ring >= 0; ring--) boat.Paint(boat.Disc(0.34f, 0.46f, 0.16f + ring * 0.18f), Gold.WithAlpha(0.14f));
            boat.Layer(boat.Polygon(-0.06f, -0.1f, -0.06f, 1.0f, -0.74f, 0f), Cream, 0.03f)
                .Line(boat.Open(0f, -0.2f, 0f, 1.04f), Wood, 0.05f).Paint(boat.Disc(0.34f, 0.46f, 0.13f), Moon)
                .Layer(boat.Polygon(-0.9f, 0f, 0.9f, 0f, 0.56f, -0.36f, -0.6f, -0.36f), Red, 0.03f);
        }

        for (var row = 0; row < 3; row++)
        {
            // Holds 17 points as pairs of x and y: 15 along the wave and two corners below the
            // image that close the shape. Array length, loop limit and the four fixed indices must
            // change together.
            var shape = new float[34];
            for (var i = 0; i < 15; i++)
                (shape[i * 2], shape[i * 2 + 1]) = (-1.4f + i * 0.2f, -0.22f - row * 0.13f + (i + row) % 2 * 0.07f);
            shape[30] = 1.4f;
            shape[31] = -1f;
            shape[32] = -1.4f;
            shape[33] = -1f;
            // Rows are drawn from back to front, each lower and darker. Adding the row to the
            // point's index above shifts the crests, so they don't line up between neighbouring
            // rows.
            p.Layer(p.Round(shape), Color.Lerp(Sea, Night, row * 0.3f), 0.008f, isFolded: false);
        }
    }

    private static void Clock(PaperPicture p, int hours)
    {
        p.Paint(p.Bar(-1f, -0.6f, 1f, 0.6f), new Color(0.86f, 0.62f, 0.34f));
        p.Layer(p.Rays(-0.74f, 0.30f, 10, 0.34f, 0.26f, 0.5f), Wood, 0.012f)
            .Layer(p.Rays(0.80f, -0.34f, 12, 0.42f, 0.33f, 0.5f), Wood, 0.012f);
        p.Layer(p.Disc(0f, 0f, 0.50f), Cream, 0.014f);
        for (var i = 0; i < hours; i++)
        {
            // With sine as x and cosine as y, the marks start at the top and run clockwise. Of 12
            // marks, number 3 lands at (0.41, 0), on the right; 13 marks are simply set closer
            // together.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / hours);
            p.Paint(p.Disc(sin * 0.41f, cos * 0.41f, i == 0 ? 0.034f : 0.022f), i == 0 ? Red : Ink);
        }

        p.Line(p.Open(0f, 0f, 0.10f, 0.34f), Ink, 0.024f).Line(p.Open(-0.02f, 0f, 0.30f, -0.03f), Ink, 0.036f);
        // The cat sits on the thick hand, with its feet at y = -0.01 and its tail hanging below.
        // Moving that hand means moving the cat too.
        var cat = p.Part(0.20f, 0.075f, 0.17f);
        cat.Paint(cat.Round(-1f, -0.5f, -0.9f, 0.5f, 0.3f, 0.62f, 1f, 0.1f, 0.9f, -0.5f), Ink).Paint(cat.Disc(0.86f, 0.24f, 0.46f), Ink)
            .Paint(cat.Polygon(0.5f, 0.4f, 0.56f, 0.96f, 0.86f, 0.6f), Ink).Paint(cat.Polygon(0.9f, 0.6f, 1.22f, 0.92f, 1.24f, 0.4f), Ink)
            .Line(cat.Smooth(-0.9f, -0.2f, -1.5f, -0.5f, -1.4f, -1.2f), Ink, 0.2f);
    }
}
