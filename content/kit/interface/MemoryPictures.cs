using System;
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>The hero's memories, each a photograph that somebody has taped into an album. The names are those of the collectibles.</summary>
internal static class MemoryPictures
{
    private static readonly Color Morning = new(0.62f, 0.80f, 0.86f), Evening = new(0.96f, 0.66f, 0.46f), Night = new(0.30f, 0.30f, 0.52f), Meadow = new(0.50f, 0.70f, 0.42f), Room = new(0.90f, 0.78f, 0.60f), Floor = new(0.70f, 0.50f, 0.36f);

    public static void Add(PictureSheet sheet)
    {
        Photo(sheet, "RuziPlay", Morning, Meadow, static p => p
            .Line(p.Open(0.10f, 0.10f, -0.10f, -0.24f, 0.06f, -0.44f, -0.20f, -0.72f), Cream, 0.04f).Layer(p.Polygon(0.34f, 0.92f, 0.70f, 0.40f, 0.10f, 0.02f, -0.10f, 0.62f), Red).Line(p.Open(0.34f, 0.92f, 0.10f, 0.02f), Gold, 0.04f).Line(p.Open(0.70f, 0.40f, -0.10f, 0.62f), Gold, 0.04f)
            .Layer(p.Disc(-0.52f, -0.58f, 0.30f), Gold).Paint(p.Bar(-0.80f, -0.64f, -0.24f, -0.52f), Red));
        Photo(sheet, "Crayons", Room, Floor, static p =>
        {
            Color[] colors = [Blue, Red, Green];
            for (var i = 0; i < 3; i++)
            {
                var crayon = p.Part(0f, -0.75f, 1f, 28f - i * 28f);
                p.Layer(crayon.Polygon(-0.15f, 1.18f, -0.06f, 1.50f, 0.06f, 1.50f, 0.15f, 1.18f), colors[i]).Layer(crayon.Bar(-0.17f, 0.1f, 0.17f, 1.22f, 0.03f), colors[i]).Paint(crayon.Bar(-0.17f, 0.34f, 0.17f, 0.44f), Ink).Paint(crayon.Bar(-0.17f, 0.96f, 0.17f, 1.06f), Ink);
            }
        });
        Photo(sheet, "Kettle", Room, Floor, static p => p
            .Strip(p.Open(-0.40f, 0.20f, -0.34f, 0.70f, 0.34f, 0.70f, 0.40f, 0.20f), Wood, 0.12f).Layer(p.Polygon(0.44f, -0.10f, 0.90f, 0.44f, 0.98f, 0.34f, 0.62f, -0.44f), Tin)
            .Layer(p.Round(-0.50f, 0.44f, 0.50f, 0.44f, 0.86f, -0.70f, -0.86f, -0.70f), Tin).Layer(p.Bar(-0.30f, 0.28f, 0.30f, 0.40f, 0.04f), Slate).Layer(p.Disc(0f, 0.46f, 0.10f), Red)
            .Line(p.Open(0.86f, 0.56f, 0.78f, 0.70f, 0.90f, 0.84f), Cream, 0.06f));
        Photo(sheet, "Teddy", Room, Floor, static p =>
        {
            var fur = Color.Lerp(Wood, Gold, 0.35f);
            foreach (var side in (float[])[-1f, 1f]) p.Layer(p.Disc(side * 0.50f, 0.62f, 0.26f), fur).Paint(p.Disc(side * 0.50f, 0.62f, 0.13f), Room).Layer(p.Round(side * 0.30f, -0.30f, side * 0.86f, -0.20f, side * 0.80f, -0.84f, side * 0.26f, -0.80f), fur);
            p.Layer(p.Round(-0.50f, -0.10f, 0.50f, -0.10f, 0.62f, -0.96f, -0.62f, -0.96f), fur).Layer(p.Disc(0f, 0.26f, 0.54f), fur).Paint(p.Disc(0f, 0.08f, 0.24f), Room).Paint(p.Disc(0f, 0.17f, 0.08f), Ink);
            foreach (var side in (float[])[-1f, 1f]) p.Paint(p.Disc(side * 0.22f, 0.36f, 0.07f), Ink);
        });
        Photo(sheet, "Funeral", Night, Slate, static p =>
        {
            for (var i = 0; i < 7; i++) p.Line(p.Open(-0.86f + i * 0.29f, 0.86f - i % 3 * 0.22f, -0.92f + i * 0.29f, 0.68f - i % 3 * 0.22f), Tin, 0.035f);
            p.Strip(p.Open(0f, 0.40f, 0f, -0.70f, 0.10f, -0.82f, 0.24f, -0.72f), Wood, 0.08f).Layer(p.Round(-0.94f, -0.14f, -0.80f, 0.62f, 0.80f, 0.62f, 0.94f, -0.14f, 0.46f, 0.10f, 0f, -0.10f, -0.46f, 0.10f), Ink).Line(p.Open(-0.20f, 0.02f, 0f, 0.48f, 0.20f, 0.02f), Slate, 0.04f);
        });
        Photo(sheet, "School", Morning, Floor, static p => p
            .Layer(p.Polygon(-0.90f, -0.50f, -0.80f, -0.08f, 0.70f, -0.08f, 0.80f, -0.50f), Blue).Paint(p.Bar(-0.74f, -0.42f, 0.70f, -0.18f), Cream).Layer(p.Polygon(-0.80f, -0.84f, -0.74f, -0.50f, 0.86f, -0.50f, 0.90f, -0.84f), Red).Paint(p.Bar(-0.66f, -0.76f, 0.80f, -0.60f), Cream)
            .Layer(p.Round(-0.40f, 0.56f, 0f, 0.42f, 0.40f, 0.56f, 0.46f, 0f, 0.16f, -0.16f, -0.16f, -0.16f, -0.46f, 0f), Red).Line(p.Open(0f, 0.42f, 0.06f, 0.64f), Wood, 0.06f).Layer(p.Round(0.06f, 0.52f, 0.18f, 0.76f, 0.44f, 0.74f, 0.28f, 0.52f), Green, 0.02f));
        Photo(sheet, "Ukulele", Evening, Floor, static p => Ukulele(p));
        Photo(sheet, "Spiders", Night, Ink, static p =>
        {
            p.Line(p.Open(0f, 1f, 0f, 0.10f), Cream, 0.03f);
            foreach (var side in (float[])[-1f, 1f])
                for (var i = 0; i < 4; i++) p.Line(p.Open(side * 0.16f, 0.02f - i * 0.10f, side * (0.56f + i % 2 * 0.08f), 0.36f - i * 0.24f, side * (0.72f + i % 2 * 0.06f), -0.02f - i * 0.24f), Violet, 0.07f);
            p.Layer(p.Disc(0f, -0.02f, 0.34f), Violet).Layer(p.Disc(0f, -0.38f, 0.22f), Violet).Paint(p.Polygon(0f, 0.16f, 0.12f, 0f, 0f, -0.16f, -0.12f, 0f), Gold).Paint(p.Disc(-0.08f, -0.40f, 0.05f), Cream).Paint(p.Disc(0.08f, -0.40f, 0.05f), Cream);
        });
        Photo(sheet, "Degree", Morning, Room, static p => p
            .Strip(p.Open(-0.60f, -0.62f, 0.60f, -0.46f), Cream, 0.26f).Paint(p.Part(0f, -0.54f, 1f, 8f).Bar(-0.08f, -0.14f, 0.08f, 0.14f), Red)
            .Layer(p.Polygon(-0.44f, 0.24f, -0.44f, -0.14f, 0f, -0.28f, 0.44f, -0.14f, 0.44f, 0.24f), Slate).Layer(p.Polygon(0f, 0.72f, 0.92f, 0.34f, 0f, -0.02f, -0.92f, 0.34f), Ink).Line(p.Open(0f, 0.34f, 0.66f, 0.22f, 0.66f, -0.16f), Gold, 0.05f).Paint(p.Disc(0.66f, -0.20f, 0.08f), Gold));
        Photo(sheet, "Job", Morning, Slate, static p => p
            .Strip(p.Open(-0.24f, 0.24f, -0.20f, 0.50f, 0.20f, 0.50f, 0.24f, 0.24f), Wood, 0.10f).Layer(p.Bar(-0.84f, -0.66f, 0.84f, 0.28f, 0.10f), Wood).Paint(p.Bar(-0.80f, -0.20f, 0.80f, -0.12f), Ink).Layer(p.Bar(-0.12f, -0.28f, 0.12f, -0.04f, 0.03f), Gold, 0.02f));
        Photo(sheet, "SoldUkulele", Slate, Floor, static p => Ukulele(p).Line(p.Open(0.14f, 0.30f, 0.40f, -0.06f), Cream, 0.03f).Layer(p.Polygon(0.20f, -0.10f, 0.46f, 0.02f, 0.90f, -0.24f, 0.72f, -0.58f, 0.28f, -0.34f), Cream).Paint(p.Disc(0.36f, -0.12f, 0.05f), Ink).Line(p.Open(0.46f, -0.30f, 0.70f, -0.38f), Red, 0.07f));
        Photo(sheet, "ToMum", Room, Floor, static p => p
            .Layer(p.Bar(-0.86f, -0.58f, 0.86f, 0.52f, 0.04f), Cream).Line(p.Open(-0.82f, -0.52f, -0.20f, 0f), Tin, 0.04f).Line(p.Open(0.82f, -0.52f, 0.20f, 0f), Tin, 0.04f).Layer(p.Polygon(-0.86f, 0.50f, 0.86f, 0.50f, 0f, -0.16f), Cream).Layer(HudPictures.HeartShape(p.Part(0f, -0.06f, 0.30f)), Red, 0.02f));
        Photo(sheet, "ByeRuzi", Evening, Meadow, static p => p
            .Line(p.Open(0.24f, -0.06f, 0.16f, -0.30f, 0.26f, -0.52f, 0.14f, -0.80f), Cream, 0.035f).Layer(p.Polygon(0.14f, -0.12f, 0.34f, -0.12f, 0.24f, 0.06f), Red).Layer(p.Round(-0.26f, 0.90f, 0.74f, 0.90f, 0.80f, 0.24f, 0.24f, -0.22f, -0.32f, 0.24f), Red).Line(p.Open(-0.02f, 0.46f, 0.06f, 0.64f), Cream, 0.08f)
            .Layer(p.Round(-0.92f, 0.30f, -0.50f, 0.46f, -0.30f, 0.22f, -0.50f, 0.08f, -0.90f, 0.10f), Cream, 0f));
        Photo(sheet, "Love", Evening, Rose, static p => p.Layer(HudPictures.HeartShape(p.Part(-0.26f, 0.12f, 0.66f, 12f)), Red).Layer(HudPictures.HeartShape(p.Part(0.36f, -0.26f, 0.54f, -10f)), Rose));
        Photo(sheet, "Marriage", Morning, Rose, static p => p
            .Strip(p.Disc(-0.26f, -0.12f, 0.42f), Gold, 0.15f).Strip(p.Disc(0.28f, -0.20f, 0.42f), Color.Lerp(Gold, Cream, 0.35f), 0.15f).Layer(p.Polygon(-0.26f, 0.30f, -0.46f, 0.56f, -0.36f, 0.74f, -0.16f, 0.74f, -0.06f, 0.56f), new Color(0.70f, 0.90f, 0.98f), 0.03f));
        Photo(sheet, "Babby", Morning, Room, static p =>
        {
            p.Strip(p.Open(0.66f, 0.02f, 0.96f, 0.34f), Tin, 0.08f).Layer(p.Round(-0.90f, 0.10f, 0.86f, 0.10f, 0.70f, -0.60f, -0.60f, -0.60f), Blue).Layer(p.Polygon(-0.04f, 0.04f, -0.04f, 0.80f, -0.40f, 0.74f, -0.68f, 0.50f, -0.80f, 0.04f), Rose);
            foreach (var x in (float[])[-0.42f, 0.42f]) p.Strip(p.Disc(x, -0.68f, 0.17f), Ink, 0.08f).Paint(p.Disc(x, -0.68f, 0.06f), Gold);
        });
    }

    private static void Photo(PictureSheet sheet, string name, Color sky, Color ground, Func<PaperPicture, PaperPicture> draw) => Photo(sheet, name, sky, ground, p => { draw(p); });

    private static void Photo(PictureSheet sheet, string name, Color sky, Color ground, Action<PaperPicture> draw) => sheet.Add("Memories/" + name, p =>
    {
        // None hangs quite straight.
        var photo = p.Part(0f, -0.02f, 0.94f, name.Length % 5 * 1.4f - 2.8f);
        p.Layer(photo.Bar(-0.84f, -0.90f, 0.84f, 0.88f, 0.03f), Cream, 0f, isFolded: false).Paint(photo.Bar(-0.72f, -0.56f, 0.72f, 0.76f), sky).Paint(photo.Bar(-0.72f, -0.56f, 0.72f, -0.20f), ground);
        draw(photo.Part(0f, 0.10f, 0.62f));
        p.Paint(photo.Part(0f, 0.88f, 1f, -3f).Bar(-0.26f, -0.08f, 0.26f, 0.08f), Gold.WithAlpha(0.75f));
    });

    private static PaperPicture Ukulele(PaperPicture p)
    {
        var body = p.Part(0f, -0.06f, 1f, 34f);
        return p.Layer(body.Bar(-0.08f, 0.10f, 0.08f, 0.92f), Wood, 0.02f).Layer(body.Polygon(-0.14f, 0.84f, -0.17f, 1.10f, 0.17f, 1.10f, 0.14f, 0.84f), Wood, 0.025f)
            .Layer(body.Round(-0.34f, 0.40f, 0.34f, 0.40f, 0.36f, 0.06f, 0.24f, -0.10f, 0.58f, -0.40f, 0.40f, -0.94f, -0.40f, -0.94f, -0.58f, -0.40f, -0.24f, -0.10f, -0.36f, 0.06f), Color.Lerp(Gold, Wood, 0.35f))
            .Paint(body.Disc(0f, -0.18f, 0.15f), Ink).Line(body.Open(-0.03f, -0.60f, -0.03f, 0.90f), Cream, 0.02f).Line(body.Open(0.03f, -0.60f, 0.03f, 0.90f), Cream, 0.02f).Paint(body.Bar(-0.18f, -0.66f, 0.18f, -0.56f), Wood);
    }
}
