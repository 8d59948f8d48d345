using System;
using System.Globalization;
using Engine;
using SkiaSharp;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// The sixteen album pictures, which show scenes of a life in chronological order. Coordinates within a picture run from 0 to 10. People
/// have no faces; Mum is only shown as an arm with a pink sleeve. A red thread runs through all pictures: it leaves each one at the height
/// at which it enters the next.
/// </summary>
internal static class MemoryPictures
{
    private static readonly Color Morning = new(0.62f, 0.82f, 0.88f), Sunset = new(0.98f, 0.66f, 0.42f), Dusk = new(0.36f, 0.30f, 0.52f);
    private static readonly Color Night = new(0.17f, 0.16f, 0.36f), Lamp = new(1f, 0.86f, 0.44f), Shade = new(0.30f, 0.20f, 0.42f);
    private static readonly Color Wall = new(0.96f, 0.80f, 0.58f), Tent = new(1f, 0.90f, 0.72f), Boards = new(0.60f, 0.42f, 0.32f);
    private static readonly Color Grass = new(0.42f, 0.64f, 0.38f), Skin = new(0.98f, 0.80f, 0.66f);
    private static readonly Color Fur = new(0.74f, 0.50f, 0.28f), Coat = new(0.13f, 0.12f, 0.22f);

    public static void Add(PictureSheet sheet)
    {
        // Two shadows on a wall in the evening. The larger one has a tail, where the red thread through all album pictures starts.
        Photo(sheet, "RuziPlay", Wall, static (p, sew) =>
        {
            p.Paint(p.Bar(-1f, -1f, 11f, 1.5f), Grass);
            foreach (var x in (float[])[1.2f, 6.6f])
                p.Layer(p.Bar(x, 6.9f, x + 2.4f, 9.6f), Blue, 0.14f, false).Line(p.Open(x + 1.2f, 6.9f, x + 1.2f, 9.6f), Ink, 0.16f);
            p.Paint(p.Disc(2.4f, 4.7f, 0.85f), Shade).Paint(p.Polygon(1.6f, 5.1f, 2.4f, 6.7f, 3.2f, 5.1f), Shade)
                .Paint(p.Polygon(1.7f, 4.3f, 3.1f, 4.3f, 3.6f, 1.2f, 1.2f, 1.2f), Shade).Line(p.Open(2.8f, 3.5f, 4.3f, 5.4f), Shade, 0.42f);
            Monster(p.Part(7f, 1.2f, 1f), Shade, Wall);
            sew();
        }, 8.2f, 2.0f, 9.2f, 0.8f, 10.8f, 2f);

        // Three crayons and a drawing. The red crayon is only a stump, used up for the red scarf in the drawing.
        Photo(sheet, "Crayons", Boards, static (p, sew) =>
        {
            p.Layer(p.Polygon(0.5f, 1.2f, 0.9f, 9.0f, 7.7f, 8.6f, 7.3f, 0.8f), Color.White, 0.12f, false);
            p.Line(p.Polygon(3.1f, 6.3f, 4.1f, 8.2f, 5.1f, 6.3f), Blue, 0.34f).Line(p.Disc(4.1f, 5.6f, 0.85f), Blue, 0.34f)
                .Line(p.Polygon(3.4f, 3.9f, 4.8f, 3.9f, 5.4f, 1.9f, 2.8f, 1.9f), Blue, 0.34f);
            Crayon(p, 9.0f, 4.9f, 3.3f, 8f, Blue);
            Crayon(p, 8.7f, 0.7f, 3.1f, -6f, Green);
            Crayon(p, 6.2f, 1.9f, 0.55f, 64f, Red);
            sew();
        }, -0.8f, 2f, 1.4f, 2.4f, 3.0f, 4.2f, 4.2f, 4.5f, 5.2f, 4.2f, 6.6f, 6.0f, 8.2f, 4.6f, 10.8f, 5f);

        // A kettle and three cups, one of them upside down.
        Photo(sheet, "Kettle", Wall, static (p, sew) =>
        {
            p.Layer(p.Bar(5.9f, 4.7f, 9.3f, 8.9f), Night, 0.16f, false).Line(p.Open(7.6f, 4.7f, 7.6f, 8.9f), Cream, 0.2f)
                .Line(p.Open(5.9f, 6.8f, 9.3f, 6.8f), Cream, 0.2f);
            p.Paint(p.Bar(-1f, -1f, 11f, 1.9f), Slate);
            TheKettle(p.Part(3.7f, 1.9f, 0.95f));
            sew();
            Cup(p, 6.2f, false);
            Cup(p, 7.6f, false);
            Cup(p, 8.9f, true);
        }, -0.8f, 5f, 1.1f, 4.4f, 2.6f, 6.2f, 3.7f, 6.7f, 4.9f, 6.0f, 6.0f, 3.6f, 8.0f, 4.2f, 10.8f, 4f);

        // A teddy on the outer side of a bed, and a pair of eyes that look up from below the bed.
        Photo(sheet, "Teddy", Dusk, static (p, sew) =>
        {
            p.Layer(p.Bar(-2f, 4.2f, 2.9f, 7.9f, 0.7f), Wall, 0.14f).Layer(p.Disc(1.6f, 6.7f, 1.35f), Boards, 0.1f)
                .Layer(p.Round(1.2f, 3.4f, 2.0f, 6.4f, 4.4f, 8.6f, 12f, 8.2f, 12f, 3.4f), Blue, 0.14f);
            p.Layer(p.Bar(-2f, 2.7f, 12f, 4.4f), Cream, 0.14f, false).Paint(p.Bar(-2f, -2f, 12f, 2.6f), Coat);
            foreach (var x in (float[])[7.9f, 9.0f]) p.Paint(p.Disc(x, 1.2f, 0.36f), Lamp).Paint(p.Disc(x - 0.1f, 1.3f, 0.15f), Coat);
            foreach (var side in (float[])[-1f, 1f])
                p.Layer(p.Disc(5.2f + side * 1.25f, 7.5f, 0.66f), Fur, 0.12f).Layer(p.Disc(5.2f + side * 1.1f, 2.6f, 0.72f), Fur, 0.12f);
            p.Layer(p.Round(3.7f, 2.2f, 3.8f, 5.6f, 6.6f, 5.6f, 6.7f, 2.2f), Fur, 0.12f).Layer(p.Disc(5.2f, 6.4f, 1.5f), Fur, 0.12f)
                .Paint(p.Disc(5.2f, 5.9f, 0.66f), Wall).Paint(p.Disc(5.2f, 6.2f, 0.24f), Coat);
            foreach (var side in (float[])[-1f, 1f]) p.Paint(p.Disc(5.2f + side * 0.62f, 6.8f, 0.19f), Coat);
            sew();
        }, -0.8f, 4f, 2.4f, 3.4f, 4.2f, 4.1f, 4.8f, 3.4f, 5.4f, 4.1f, 6.0f, 3.4f, 7.8f, 3.6f, 10.8f, 3f);

        // A child who is almost hidden by a satchel, and a waving hand.
        Photo(sheet, "School", Morning, static (p, sew) =>
        {
            p.Paint(p.Bar(-1f, -1f, 11f, 4.8f), Grass).Paint(p.Polygon(1.6f, -1f, 9.4f, -1f, 6.5f, 4.8f, 5.7f, 4.8f), Wall);
            foreach (var x in (float[])[4.6f, 6.2f])
                p.Paint(p.Bar(x, 0.9f, x + 0.75f, 2.8f), Blue).Paint(p.Bar(x - 0.15f, 0.6f, x + 0.95f, 1.25f, 0.3f), Coat);
            p.Paint(p.Round(4.2f, 6.4f, 4.5f, 8.6f, 7.0f, 8.6f, 7.3f, 6.4f), Boards).Line(p.Open(5.7f, 8.1f, 5.3f, 9.0f), Boards, 0.3f)
                .Line(p.Open(5.9f, 8.1f, 6.5f, 8.8f), Boards, 0.3f);
            p.Layer(p.Bar(3.2f, 2.2f, 8.4f, 6.9f, 0.5f), Fur, 0.16f);
            sew();
            p.Layer(p.Bar(3.2f, 4.5f, 8.4f, 6.9f, 0.5f), Color.Lerp(Fur, Gold, 0.35f), 0.14f);
            foreach (var x in (float[])[4.2f, 6.7f]) p.Layer(p.Bar(x, 3.8f, x + 0.7f, 5.1f, 0.1f), Gold, 0.08f);
            Hand(p, 1.1f, 1.2f, 1.2f, 12f);
        }, -0.8f, 3f, 1.6f, 3.9f, 3.0f, 3.4f, 5.4f, 3.2f, 8.2f, 3.3f, 9.2f, 4.6f, 10.8f, 5f);

        // A ukulele. A neighbour on the floor below knocks against the ceiling with a broom.
        Photo(sheet, "Ukulele", Sunset, static (p, sew) =>
        {
            p.Paint(p.Bar(-1f, -1f, 11f, 2.4f), Dusk).Layer(p.Bar(-1f, 2.2f, 11f, 3.0f), Boards, 0.1f, false);
            p.Layer(p.Bar(7.9f, -2f, 8.5f, 2.2f, 0.1f), Fur, 0.08f);
            foreach (var (x, y) in ((float, float)[])[(6.6f, 4.0f), (8.2f, 4.7f), (9.8f, 4.0f)])
                p.Line(p.Open(8.2f + (x - 8.2f) * 0.45f, 3.1f + (y - 3.1f) * 0.35f, x, y), Cream, 0.28f);
            sew();
            TheUkulele(p.Part(3.9f, 5.6f, 3.3f, 28f));
        }, -0.8f, 5f, 0.8f, 3.7f, 3.4f, 3.4f, 5.8f, 5.0f, 5.2f, 8.4f, 7.6f, 8.7f, 9.2f, 7.6f, 10.8f, 7f);

        // A hand in front of a lamp, which casts the shadow of a spider on the wall.
        Photo(sheet, "Spiders", Lamp, static (p, sew) =>
        {
            p.Paint(p.Polygon(-1f, -1f, -1f, 10f, 2.4f, 10f, 0.9f, 1.9f, 11f, -0.2f, 11f, -1f), Dusk);
            for (var i = 0; i < 8; i++)
            {
                float side = i % 2 == 0 ? -1f : 1f, row = i / 2;
                float hip = 6.4f + side * 0.6f, knee = 6.4f + side * 2.3f, foot = 6.4f + side * 3.2f;
                p.Line(p.Open(hip, 5.4f - row * 0.25f, knee, 7.4f - row * 1.1f, foot, 6f - row * 1.45f), Shade, 0.5f);
            }

            p.Paint(p.Disc(6.4f, 5.4f, 1.35f), Shade).Paint(p.Disc(6.4f, 3.7f, 0.85f), Shade);
            sew();
            p.Layer(p.Polygon(0.1f, 0.2f, 0.5f, 1.9f, 1.5f, 1.9f, 1.9f, 0.2f), Gold, 0.1f).Paint(p.Disc(1.0f, 2.2f, 0.62f), Color.White);
            Hand(p, 3.2f, 0.6f, 1.25f, -10f);
        }, -0.8f, 7f, 2.4f, 8.2f, 6.0f, 8.4f, 6.4f, 6.6f, 6.8f, 8.4f, 8.8f, 7.6f, 10.8f, 6f);

        // Graduation hats in the air, and one pair of clapping hands.
        Photo(sheet, "Degree", Morning, static (p, sew) =>
        {
            (float X, float Y, float Turn)[] hats = [(1.6f, 7.9f, 20f), (8.5f, 8.4f, -24f), (1.7f, 5.0f, -16f), (8.6f, 5.9f, 14f)];
            foreach (var (x, y, turn) in hats) Hat(p.Part(x, y, 0.85f, turn), Slate);
            Hat(p.Part(5.1f, 6.9f, 1.5f, -8f), Ink);
            sew();
            Hand(p, 3.5f, 0.6f, 1.55f, -26f);
            Hand(p, 6.5f, 0.6f, 1.55f, 26f, isLeft: true);
            foreach (var side in (float[])[-1f, 1f])
                p.Line(p.Open(5f + side * 2.9f, 3.6f, 5f + side * 3.9f, 4.1f), Cream, 0.26f)
                    .Line(p.Open(5f + side * 3.3f, 2.5f, 5f + side * 4.4f, 2.5f), Cream, 0.26f);
        }, -0.8f, 6f, 2.2f, 6.6f, 5.1f, 7.2f, 7.2f, 6.8f, 7.3f, 4.9f, 8.8f, 4.4f, 10.8f, 5f);

        // A horse folded from an invoice, on a grey desk.
        Photo(sheet, "Job", Tin, static (p, sew) =>
        {
            for (var i = 0; i < 5; i++) p.Paint(p.Bar(-1f, 4.6f + i * 1.0f, 11f, 5.05f + i * 1.0f), Color.Lerp(Tin, Slate, 0.35f));
            p.Paint(p.Bar(-1f, -1f, 11f, 2.4f), Slate)
                .Paint(p.Polygon(1.8f, 1.7f, 7.8f, 1.7f, 9.6f, 0.7f, 3.6f, 0.7f), Ink.WithAlpha(0.35f));
            var paper = Color.White;
            p.Layer(p.Polygon(2.5f, 5.5f, 0.9f, 4.4f, 1.1f, 2.4f, 2.6f, 4.4f), paper, 0.1f);
            foreach (var (x, lean) in ((float, float)[])[(2.5f, -0.25f), (5.9f, 0.3f)])
                p.Layer(p.Polygon(x, 4.4f, x + 1.3f, 4.4f, x + 0.95f + lean, 1.6f, x + 0.35f + lean, 1.6f), paper, 0.1f);
            p.Layer(p.Polygon(2.2f, 5.6f, 6.4f, 5.6f, 7.3f, 4.4f, 5.4f, 3.7f, 2.6f, 3.9f), paper, 0.1f);
            p.Layer(p.Polygon(5.2f, 5.6f, 7.2f, 4.2f, 8.0f, 7.4f, 6.6f, 8.3f), paper, 0.1f)
                .Layer(p.Polygon(6.5f, 8.2f, 6.8f, 9.2f, 7.5f, 8.3f, 9.4f, 6.0f, 8.7f, 5.4f, 7.2f, 6.9f), paper, 0.1f);
            for (var i = 0; i < 3; i++) p.Line(p.Open(3.0f, 5.2f - i * 0.42f, 5.3f - i * 0.4f, 5.2f - i * 0.42f), Slate, 0.13f);
            sew();
        }, -0.8f, 5f, 1.6f, 6.9f, 4.4f, 6.6f, 6.6f, 6.4f, 8.9f, 5.7f, 9.5f, 3.9f, 10.8f, 3f);

        // The ukulele in a shop window, with a price tag.
        Photo(sheet, "SoldUkulele", Dusk, static (p, sew) =>
        {
            p.Layer(p.Bar(0.7f, 0.7f, 9.3f, 7.6f), new Color(0.98f, 0.80f, 0.50f), 0.2f, false)
                .Paint(p.Bar(0.7f, 0.7f, 9.3f, 1.8f), Boards);
            sew();
            TheUkulele(p.Part(4.3f, 4.5f, 2.9f, -24f));
            p.Layer(p.Polygon(6.4f, 3.5f, 7.2f, 4.2f, 9.0f, 3.5f, 8.6f, 2.0f, 6.8f, 2.4f), Color.White, 0.1f, false)
                .Paint(p.Disc(7.1f, 3.5f, 0.18f), Ink).Line(p.Open(7.2f, 2.85f, 8.4f, 2.65f), Ink, 0.22f);
            p.Paint(p.Polygon(1.2f, 7.4f, 3.0f, 7.4f, 1.2f, 3.6f), Color.White.WithAlpha(0.35f))
                .Paint(p.Polygon(3.8f, 7.4f, 4.6f, 7.4f, 1.2f, 0.9f, 1.2f, 2.4f), Color.White.WithAlpha(0.22f));
            for (var i = 0; i < 6; i++)
            {
                float left = 0.1f + i * 1.66f, right = left + 1.66f;
                p.Layer(p.Round(left, 9.9f, right, 9.9f, right, 6.9f, left, 6.9f), i % 2 == 0 ? Green : Cream, 0.08f, false);
            }
        }, -0.8f, 3f, 1.2f, 2.2f, 3.4f, 2.6f, 5.4f, 4.8f, 7.1f, 3.5f, 8.4f, 5.4f, 10.8f, 6f);

        // A letter below four calendar pages, all of them Sundays.
        Photo(sheet, "ToMum", Boards, static (p, sew) =>
        {
            p.Layer(p.Polygon(0.6f, 0.9f, 0.3f, 5.8f, 7.8f, 6.2f, 8.1f, 1.3f), Cream, 0.14f, false)
                .Line(p.Open(0.4f, 5.7f, 4.1f, 2.9f, 7.7f, 6.1f), Fur, 0.2f);
            sew();
            for (var i = 0; i < 4; i++)
            {
                var leaf = p.Part(5.2f + i * 0.45f, 5.9f + i * 0.18f, 0.95f, 20f - i * 10f);
                leaf.Layer(leaf.Bar(-2.1f, -2.3f, 2.1f, 2.4f), Color.White, 0.1f, false).Paint(leaf.Bar(-2.1f, 1.5f, 2.1f, 2.4f), Slate);
                leaf.Word((7 + i * 7).ToString(CultureInfo.InvariantCulture), 0f, -0.4f, 2.5f, Red);
            }
        }, -0.8f, 6f, 1.3f, 4.4f, 2.0f, 2.4f, 3.6f, 1.6f, 6.6f, 2.2f, 9.2f, 2.6f, 10.8f, 4f);

        // A departing train, with the silhouette of a monster in its rear window.
        Photo(sheet, "ByeRuzi", Sunset, static (p, sew) =>
        {
            p.Paint(p.Bar(-1f, -1f, 11f, 4.2f), Dusk).Paint(p.Polygon(0.6f, -1f, 9.4f, -1f, 5.6f, 4.2f, 4.4f, 4.2f), Boards);
            for (var i = 0; i < 4; i++)
                p.Paint(p.Bar(2.2f + i * 0.62f, 0.1f + i * 0.95f, 7.8f - i * 0.62f, 0.5f + i * 0.95f - i * 0.06f), Ink);
            p.Line(p.Open(2.4f, -1f, 4.6f, 3.6f), Tin, 0.22f).Line(p.Open(7.6f, -1f, 5.4f, 3.6f), Tin, 0.22f);
            p.Layer(p.Bar(2.9f, 3.1f, 7.1f, 8.4f, 0.7f), Green, 0.16f).Layer(p.Bar(3.7f, 4.8f, 6.3f, 7.7f, 0.3f), Lamp, 0.14f, false);
            p.Paint(p.Round(4.3f, 4.8f, 4.4f, 6.5f, 5.6f, 6.5f, 5.7f, 4.8f), Shade);
            Claw(p, 4.6f, 5.4f, 4.2f, 6.9f, Shade, 0.5f);
            Claw(p, 5.4f, 5.4f, 5.8f, 6.9f, Shade, 0.5f);
            foreach (var x in (float[])[3.4f, 6.6f]) p.Paint(p.Disc(x, 3.8f, 0.32f), Red);
            sew();
        }, -0.8f, 4f, 1.0f, 3.2f, 2.4f, 4.3f, 4.0f, 4.9f, 5.6f, 5.0f, 7.4f, 5.6f, 8.4f, 6.9f, 9.5f, 6.1f, 10.8f, 6.5f);

        // A wet coat with a photograph in its pocket.
        Photo(sheet, "Funeral", Slate, static (p, sew) =>
        {
            for (var i = 0; i < 6; i++)
                p.Line(p.Open(0.6f + i * 1.9f, 8.9f - i % 3 * 1.8f, 0.3f + i * 1.9f, 7.8f - i % 3 * 1.8f), Tin, 0.14f);
            p.Paint(p.Bar(-1f, -1f, 11f, 1.1f), Ink).Line(p.Open(4.3f, 9.4f, 4.3f, 8.2f), Gold, 0.4f);
            p.Layer(p.Polygon(2.9f, 7.6f, 1.5f, 6.6f, 0.7f, 2.9f, 1.9f, 2.6f, 3.0f, 6.4f), Coat, 0.12f)
                .Layer(p.Polygon(5.7f, 7.6f, 7.1f, 6.6f, 7.9f, 2.9f, 6.7f, 2.6f, 5.6f, 6.4f), Coat, 0.12f);
            p.Layer(p.Polygon(3.5f, 8.3f, 5.1f, 8.3f, 6.1f, 7.5f, 6.7f, 1.4f, 1.9f, 1.4f, 2.5f, 7.5f), Coat, 0.14f);
            p.Layer(p.Polygon(3.5f, 8.3f, 4.3f, 6.0f, 3.0f, 6.9f), Ink, 0.1f)
                .Layer(p.Polygon(5.1f, 8.3f, 4.3f, 6.0f, 5.6f, 6.9f), Ink, 0.1f).Line(p.Open(4.3f, 6.0f, 4.3f, 1.6f), Slate, 0.14f);
            p.Layer(p.Polygon(4.5f, 3.4f, 4.8f, 5.5f, 6.7f, 5.2f, 6.4f, 3.1f), Cream, 0.1f, false)
                .Paint(p.Polygon(5.75f, 5.2f, 6.5f, 5.07f, 6.37f, 4.2f, 5.62f, 4.32f), Red)
                .Layer(p.Bar(4.5f, 2.3f, 6.5f, 3.9f), Ink, 0.1f, false);
            p.Layer(p.Polygon(9.0f, 1.2f, 8.3f, 5.4f, 9.1f, 6.4f, 9.8f, 5.4f), Coat, 0.12f)
                .Line(p.Open(9.1f, 6.2f, 9.1f, 7.4f, 9.5f, 7.8f, 9.8f, 7.3f), Fur, 0.26f);
            sew();
        }, -0.8f, 6.5f, 1.0f, 7.9f, 3.0f, 8.7f, 4.3f, 8.6f, 5.6f, 8.0f, 7.2f, 6.2f, 7.6f, 3.0f, 7.6f, 1.3f, 10.8f, 2f);

        // A couple seen from behind, and the neck of a ukulele with a red strap.
        Photo(sheet, "Love", Morning, static (p, sew) =>
        {
            p.Paint(p.Bar(-1f, -1f, 11f, 4.6f), Grass).Layer(p.Bar(8.2f, 4.2f, 8.9f, 7.0f), Boards, 0.1f)
                .Layer(p.Disc(8.5f, 7.9f, 1.9f), Green, 0.14f);
            TheUkulele(p.Part(3.3f, 5.2f, 2.1f, 66f));
            p.Layer(p.Round(3.4f, 2.6f, 3.3f, 6.6f, 6.1f, 6.6f, 6.2f, 2.6f), Gold, 0.14f).Layer(p.Disc(4.75f, 7.4f, 1.2f), Boards, 0.12f)
                .Layer(p.Disc(4.75f, 8.6f, 0.55f), Boards, 0.1f);
            sew();
            foreach (var y in (float[])[2.4f, 3.7f]) p.Layer(p.Bar(1.0f, y, 8.6f, y + 0.85f, 0.1f), Fur, 0.1f);
            foreach (var x in (float[])[1.6f, 7.4f]) p.Paint(p.Bar(x, 0.9f, x + 0.6f, 2.4f), Ink);
            // Adds the shadow of the person who looks at the scene.
            p.Paint(p.Polygon(5.4f, -1f, 6.3f, 1.6f, 8.1f, 1.6f, 8.8f, -1f), Shade.WithAlpha(0.6f))
                .Paint(p.Disc(7.3f, 2.2f, 0.85f), Shade.WithAlpha(0.6f));
        }, -0.8f, 2f, 0.9f, 2.2f, 2.2f, 4.4f, 3.8f, 6.2f, 5.2f, 4.9f, 6.4f, 4.2f, 8.6f, 5.3f, 10.8f, 5f);

        // A wedding at which a monster gives a speech and a kettle has a chair of its own.
        Photo(sheet, "Marriage", Tent, static (p, sew) =>
        {
            Monster(p.Part(7.3f, 3.0f, 0.86f), Dusk, Tent);
            Color[] pennants = [Red, Gold, Blue];
            for (var i = 0; i < 6; i++)
                p.Layer(p.Polygon(0.3f + i * 1.7f, 9.4f, 1.5f + i * 1.7f, 9.4f, 0.9f + i * 1.7f, 8.4f), pennants[i % 3], 0.08f);
            p.Layer(p.Bar(1.3f, -0.6f, 5.3f, 6.6f, 0.4f), Wood, 0.14f)
                .Paint(p.Bar(1.9f, 4.4f, 4.7f, 6.0f, 0.2f), Tent)
                .Layer(p.Bar(1.0f, 2.4f, 5.6f, 3.4f, 0.4f), Rose, 0.1f);
            TheKettle(p.Part(3.3f, 3.3f, 0.72f));
            p.Layer(p.Bar(-1f, -1f, 11f, 2.5f), Color.White, 0.16f, false);
            p.Strip(p.Disc(7.0f, 1.5f, 0.62f), Gold, 0.26f).Strip(p.Disc(7.9f, 1.5f, 0.62f), Gold, 0.26f);
            sew();
        }, -0.8f, 5f, 0.7f, 4.6f, 2.3f, 6.5f, 3.3f, 6.9f, 4.3f, 6.4f, 5.6f, 4.2f, 8.2f, 2.9f, 10.8f, 3.5f);

        // An open door. The red thread through all album pictures ends in a child's hand.
        Photo(sheet, "Babby", Night, static (p, sew) =>
        {
            p.Paint(p.Bar(-1f, -1f, 11f, 2.6f), Color.Lerp(Boards, Night, 0.55f));
            p.Paint(p.Polygon(5.0f, 2.6f, 7.9f, 2.6f, 6.8f, -1f, -0.6f, -1f), Lamp).Paint(p.Bar(5.0f, 2.6f, 7.9f, 9.6f), Lamp);
            p.Layer(p.Polygon(7.9f, 2.2f, 7.9f, 9.7f, 9.9f, 10.6f, 9.9f, 1.0f), Fur, 0.16f).Paint(p.Disc(8.5f, 5.4f, 0.26f), Gold);
            p.Paint(p.Polygon(5.7f, 1.7f, 7.5f, 1.7f, 7.1f, 4.5f, 6.1f, 4.5f), Shade).Paint(p.Disc(6.6f, 5.2f, 0.9f), Shade)
                .Line(p.Open(6.5f, 6.0f, 6.3f, 6.7f), Shade, 0.26f).Line(p.Open(6.7f, 6.0f, 7.1f, 6.6f), Shade, 0.26f);
            p.Line(p.Open(6.2f, 4.1f, 4.9f, 3.4f), Shade, 0.46f);
            p.Layer(p.Round(-2f, -2f, -2f, 3.2f, 2.0f, 3.4f, 3.3f, 1.4f, 3.0f, -2f), Blue, 0.16f)
                .Layer(p.Bar(-2f, 2.5f, 1.3f, 4.6f, 0.5f), Cream, 0.14f);
            sew();
        }, -0.8f, 3.5f, 0.8f, 2.6f, 2.6f, 1.6f, 4.0f, 2.0f, 4.8f, 3.4f);
    }

    /// <summary>
    /// Adds an album picture with a border and a peg. <paramref name="draw"/> receives a function that draws the red thread. Shapes drawn
    /// after calling this function cover the thread.
    /// </summary>
    private static void Photo(PictureSheet sheet, string name, Color ground, Action<PaperPicture, Action> draw, params float[] thread) =>
        sheet.Add("Memories/" + name, whole => Photo(whole, ground, draw, thread));

    private static void Photo(PaperPicture whole, Color ground, Action<PaperPicture, Action> draw, float[] thread)
    {
        var p = whole.Part(-0.76f, -0.66f, 0.152f);
        var inside = p.Bar(0f, 0f, 10f, 9.3f);
        p.Layer(p.Bar(-0.66f, -1.7f, 10.66f, 9.98f, 0.2f), Cream, 0.1f, false).Paint(inside, ground);
        p.Within(inside, () => draw(p, Sew)).Line(inside, Ink.WithAlpha(0.25f), 0.08f).Without(inside, Sew);
        p.Layer(p.Bar(4.4f, 9.4f, 5.6f, 10.9f, 0.1f), Wood, 0.08f);

        void Sew()
        {
            var line = p.Smooth(thread);
            p.Line(line, new Color(0.40f, 0.04f, 0.12f, 0.55f), 0.46f).Line(line, Red, 0.32f)
                .Line(line, new Color(1f, 0.45f, 0.38f), 0.09f);
        }
    }

    private static void Monster(PaperPicture p, Color color, Color ground)
    {
        p.Paint(p.Round(-1.8f, 0f, -1.6f, 4.4f, -0.4f, 5.4f, 1.2f, 4.4f, 1.8f, 0f), color)
            .Paint(p.Polygon(-0.9f, 4.6f, -1.1f, 6.0f, -0.2f, 5.0f), color).Paint(p.Polygon(0.3f, 5.0f, 1.0f, 5.9f, 1.0f, 4.4f), color);
        Claw(p, -1.3f, 2.8f, -2.1f, 5.7f, color);
        Claw(p, 1.3f, 2.8f, 2.2f, 5.7f, color);
        p.Paint(p.Polygon(-1.0f, 3.7f, 1.0f, 3.7f, 0.6f, 2.4f, -0.6f, 2.4f), ground)
            .Paint(p.Polygon(-0.9f, 3.7f, -0.5f, 3.0f, -0.1f, 3.7f, 0.3f, 3.0f, 0.8f, 3.7f), color);
    }

    private static void Claw(PaperPicture p, float fromX, float fromY, float x, float y, Color color, float size = 1f)
    {
        p.Line(p.Open(fromX, fromY, x, y - 0.6f * size), color, 0.6f * size);
        for (var i = -1; i <= 1; i++)
            p.Line(p.Open(x, y - 0.6f * size, x + i * 0.55f * size, y + (0.5f - MathF.Abs(i) * 0.2f) * size), color, 0.26f * size);
    }

    /// <summary>Draws a hand with a pink sleeve, fingers up.</summary>
    private static void Hand(PaperPicture picture, float x, float y, float size, float degrees, bool isLeft = false)
    {
        var p = picture.Part(x, y, size, degrees);
        var thumb = isLeft ? 1f : -1f;
        for (var i = 0; i < 4; i++)
            p.Line(p.Open(-0.42f + i * 0.28f, 0.9f, -0.54f + i * 0.36f, 1.95f - MathF.Abs(i - 1.5f) * 0.16f), Skin, 0.27f);
        p.Line(p.Open(thumb * 0.3f, 0.5f, thumb * 0.95f, 1.15f), Skin, 0.27f)
            .Paint(p.Round(-0.62f, -0.1f, -0.66f, 1.1f, 0.66f, 1.1f, 0.62f, -0.1f), Skin);
        p.Layer(p.Polygon(-0.62f, 0.25f, 0.62f, 0.25f, 0.9f, -1.9f, -0.9f, -1.9f), Rose, 0.09f);
    }

    private static void Crayon(PaperPicture picture, float x, float y, float length, float degrees, Color color)
    {
        var p = picture.Part(x, y, 1f, degrees);
        p.Layer(p.Polygon(-0.5f, length, -0.18f, length + 0.9f, 0.18f, length + 0.9f, 0.5f, length), color, 0.08f)
            .Layer(p.Bar(-0.5f, 0f, 0.5f, length, 0.1f), color, 0.08f);
        if (length > 1f) p.Paint(p.Bar(-0.5f, 0.5f, 0.5f, 0.8f), Ink).Paint(p.Bar(-0.5f, length - 0.6f, 0.5f, length - 0.3f), Ink);
    }

    private static void TheKettle(PaperPicture p)
    {
        p.Strip(p.Open(1.2f, 3.2f, 1.0f, 4.7f, -1.0f, 4.7f, -1.2f, 3.2f), Wood, 0.4f)
            .Layer(p.Polygon(-1.5f, 2.2f, -3.0f, 3.9f, -3.3f, 3.5f, -2.2f, 0.9f), Tin, 0.12f);
        p.Layer(p.Round(-1.7f, 3.4f, 1.7f, 3.4f, 2.7f, 0f, -2.7f, 0f), Tin, 0.14f)
            .Layer(p.Bar(-1.0f, 2.85f, 1.0f, 3.3f, 0.1f), Slate, 0.08f).Layer(p.Disc(0f, 3.5f, 0.34f), Red, 0.08f);
        p.Line(p.Smooth(-3.3f, 4.1f, -2.8f, 4.9f, -3.5f, 5.7f, -2.9f, 6.6f), Color.White.WithAlpha(0.9f), 0.36f);
    }

    private static void Cup(PaperPicture p, float x, bool isOver)
    {
        var cup = isOver ? p.Part(x, 2.3f, 1.3f, 180f) : p.Part(x, 0.9f, 1.3f);
        cup.Line(cup.Disc(isOver ? -0.42f : 0.42f, 0.6f, 0.2f), Cream, 0.15f);
        cup.Layer(cup.Polygon(-0.42f, 1.1f, 0.42f, 1.1f, 0.3f, 0f, -0.3f, 0f), Cream, 0.07f);
    }

    private static void Hat(PaperPicture p, Color color) =>
        p.Layer(p.Polygon(-0.9f, 0.1f, -0.9f, -0.8f, 0f, -1.1f, 0.9f, -0.8f, 0.9f, 0.1f), Color.Lerp(color, Color.White, 0.12f), 0.08f)
            .Layer(p.Polygon(0f, 1.0f, 1.9f, 0.2f, 0f, -0.6f, -1.9f, 0.2f), color, 0.08f)
            .Line(p.Open(0f, 0.2f, 1.4f, -0.1f, 1.4f, -1.0f), Gold, 0.13f);

    private static void TheUkulele(PaperPicture p)
    {
        var body = p.Round(-0.36f, 0.42f, 0.36f, 0.42f, 0.38f, 0.06f, 0.26f, -0.10f, 0.62f, -0.42f, 0.42f, -0.98f,
            -0.42f, -0.98f, -0.62f, -0.42f, -0.26f, -0.10f, -0.38f, 0.06f);
        p.Layer(p.Bar(-0.10f, 0.10f, 0.10f, 1.02f), Wood, 0.03f);
        p.Layer(p.Polygon(-0.15f, 0.94f, -0.19f, 1.24f, 0.19f, 1.24f, 0.15f, 0.94f), Wood, 0.03f);
        p.Layer(body, Color.Lerp(Gold, Wood, 0.35f)).Paint(p.Disc(0f, -0.18f, 0.16f), Ink).Paint(p.Bar(-0.2f, -0.70f, 0.2f, -0.60f), Wood);
        foreach (var x in (float[])[-0.04f, 0.04f]) p.Line(p.Open(x, -0.62f, x, 1f), Cream, 0.025f);
    }
}
