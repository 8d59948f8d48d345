using Engine;
using SkiaSharp;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Images of hearts, gauges, frames for items and menus, and the cursor.</summary>
internal static class HudPictures
{
    public static void Add(PictureSheet sheet)
    {
        sheet.Add("Heart/Full", static p => Heart(p, Red));
        sheet.Add("Heart/Half", static p => Heart(p, Slate).Layer(HeartShape(p).Op(p.Bar(-1f, -1f, 0f, 1f), SKPathOp.Intersect)!, Red)
            .Line(p.Open(-0.48f, 0.28f, -0.34f, 0.44f), Cream, 0.10f));
        // Less blue than ink, which would look like another kind of heart.
        sheet.Add("Heart/Empty", static p => p.Layer(HeartShape(p.Part(0f, 0.01f, 1.18f)), Cream, 0f, isFolded: false)
            .Paint(HeartShape(p), new Color(0.24f, 0.20f, 0.25f)));
        sheet.Add("Orb/Health", static p => p.Layer(p.Disc(0f, 0f, 0.70f), Red).Paint(HeartShape(p.Part(0f, -0.02f, 0.52f)), Cream));
        sheet.Add("Orb/Experience", static p => p.Layer(p.Disc(0f, 0f, 0.70f), Blue).Paint(p.Rays(0f, 0f, 5, 0.46f, 0.21f), Gold));

        Gauges(sheet);
        Menus(sheet);
        foreach (var (world, palette) in ((string, Palette)[])[(nameof(Palette.Dusk), Palette.Dusk),
            (nameof(Palette.Meadow), Palette.Meadow), (nameof(Palette.Clockwork), Palette.Clockwork),
            (nameof(Palette.Hollow), Palette.Hollow)])
        {
            sheet.Add($"Slot/{world}Background", p => p.Layer(p.Disc(0f, 0f, 0.80f), Color.Lerp(palette.Path, Cream, 0.35f), 0f));
            sheet.Add($"Slot/{world}Border", p => Border(p, palette));
        }

        sheet.Add("Cursor", static p => p.Layer(p.Polygon(-0.12f, -0.06f, 0.14f, -0.02f, 0.48f, -0.62f, 0.20f, -0.76f), Red)
            .Layer(p.Polygon(-0.74f, 0.82f, 0.56f, 0.02f, 0f, -0.08f, -0.30f, -0.60f), Cream));
        sheet.Add("Locked", static p =>
            p.Strip(p.Open(-0.30f, 0f, -0.30f, 0.42f, -0.16f, 0.60f, 0.16f, 0.60f, 0.30f, 0.42f, 0.30f, 0f), Tin, 0.17f)
                .Layer(p.Bar(-0.52f, -0.70f, 0.52f, 0.14f, 0.10f), Gold).Paint(p.Disc(0f, -0.20f, 0.11f), Ink)
                .Paint(p.Polygon(-0.05f, -0.2f, 0.05f, -0.2f, 0.09f, -0.48f, -0.09f, -0.48f), Ink));
        sheet.Add("Objective", static p => p.Layer(p.Polygon(0f, -0.84f, -0.40f, -0.14f, 0.40f, -0.14f), Gold)
            .Layer(p.Disc(0f, 0.24f, 0.54f), Gold).Paint(p.Bar(-0.09f, 0.14f, 0.09f, 0.56f, 0.06f), Ink)
            .Paint(p.Disc(0f, -0.02f, 0.10f), Ink));
    }

    /// <summary>
    /// Adds the parts of an upright glass tube: a base, a middle piece that can be repeated, and a cap. The liquid is white, so that it can
    /// be tinted.
    /// </summary>
    private static void Gauges(PictureSheet sheet)
    {
        sheet.AddPiece("Gauge/Bottom", new Rect(0.125f, 0.0625f, 0.75f, 0.6875f),
            static p => Tube(p, -0.1f, 0.9f).Layer(p.Round(-0.72f, -0.02f, 0.72f, -0.02f, 0.60f, -0.84f, -0.60f, -0.84f), Gold)
                .Layer(p.Bar(-0.56f, -0.16f, 0.56f, 0.04f, 0.08f), Red));
        sheet.AddPiece("Gauge/Section", new Rect(0.125f, 0.25f, 0.75f, 0.5f),
            static p => Tube(p, -0.9f, 0.9f).Paint(p.Bar(0.10f, -0.46f, 0.42f, -0.40f, 0.03f), Cream));
        sheet.AddPiece("Gauge/Top", new Rect(0.125f, 0.25f, 0.75f, 0.625f),
            static p => Tube(p, -0.9f, 0.1f).Layer(p.Disc(0f, 0.48f, 0.17f), Red)
                .Layer(p.Round(-0.66f, 0.02f, -0.50f, 0.52f, 0.50f, 0.52f, 0.66f, 0.02f), Gold));
        sheet.AddPiece("Gauge/Liquid", new Rect(0.25f, 0.25f, 0.5f, 0.5f),
            static p => p.Paint(p.Bar(-0.7f, -0.7f, 0.7f, 0.7f), Color.White));
        sheet.Add("Gauge/Spark", static p => p.Layer(p.Rays(0f, 0f, 10, 0.86f, 0.4f), Gold).Layer(p.Disc(0f, 0f, 0.24f), Cream));
        sheet.AddPiece("Gauge/Surface", new Rect(0.125f, 0.375f, 0.75f, 0.25f),
            static p => p.Paint(p.Round(-0.72f, 0f, -0.4f, 0.22f, 0f, 0.10f, 0.4f, 0.22f, 0.72f, 0f, 0.4f, -0.22f, -0.4f, -0.22f),
                Color.White));

        static PaperPicture Tube(PaperPicture p, float low, float high) => p
            .Paint(p.Bar(-0.46f, low, 0.46f, high), Ink.WithAlpha(0.35f)).Paint(p.Bar(-0.52f, low, -0.42f, high), Cream)
            .Paint(p.Bar(0.42f, low, 0.52f, high), Tin).Paint(p.Bar(-0.30f, low, -0.18f, high), Color.White.WithAlpha(0.4f));
    }

    private static void Menus(PictureSheet sheet)
    {
        sheet.AddFrame("Menu/Panel", 0.25f, 28f, static p => Frame(p, Red, 0.14f)
            .Layer(p.Bar(-0.76f, -0.74f, 0.76f, 0.78f, 0.06f), Cream, 0f, isFolded: false));
        sheet.AddFrame("Menu/Sheet", 0.25f, 20f, static p => Frame(p, Cream, 0.08f));
        sheet.AddFrame("Menu/Button", 0.30f, 26f, static p => Frame(p, Slate, 0.36f));
        sheet.AddFrame("Menu/ButtonSelected", 0.30f, 26f, static p =>
            Frame(p, Red, 0.36f).Line(p.Bar(-0.78f, -0.74f, 0.78f, 0.80f, 0.26f), Gold, 0.05f));
        sheet.AddFrame("Menu/Track", 0.45f, 10f, static p => Frame(p, Ink, 0.88f));
        sheet.AddFrame("Menu/TrackFilled", 0.45f, 6f, static p => Frame(p, Gold, 0.88f));
        sheet.Add("Menu/Knob", static p => p.Layer(p.Disc(0f, 0f, 0.56f), Cream).Paint(p.Disc(0f, 0f, 0.20f), Red));
        sheet.Add("Menu/Box", static p => p.Layer(p.Bar(-0.60f, -0.60f, 0.60f, 0.60f, 0.14f), Ink));
        sheet.Add("Menu/Tick", static p => p.Strip(p.Open(-0.44f, 0.04f, -0.12f, -0.30f, 0.56f, 0.50f), Gold, 0.24f));
        sheet.Add("Menu/Shade", static p =>
        {
            for (var edge = 0.9f; edge > 0.2f; edge -= 0.05f) p.Paint(p.Bar(-edge, -edge, edge, edge, edge), Color.Black.WithAlpha(0.08f));
        });
        sheet.Add("Menu/Pointer", static p => TouchPictures.Sword(p.Part(-0.1f, 0f, 1.15f, -90f)));
    }

    /// <summary>Draws a frame that fills the whole image except for the area of its shadow.</summary>
    private static PaperPicture Frame(PaperPicture p, Color color, float round) =>
        p.Layer(p.Bar(-0.92f, -0.88f, 0.92f, 0.94f, round), color, 0.05f, isFolded: false);

    /// <summary>Draws a cloth ring with four golden corners.</summary>
    private static void Border(PaperPicture p, Palette palette)
    {
        p.Layer(p.Disc(0f, 0f, 0.88f).Op(p.Disc(0f, 0f, 0.70f), SKPathOp.Difference)!, palette.Cloth, 0.025f);
        for (var i = 0; i < 4; i++)
        {
            var corner = p.Part(0f, 0f, 1f, 45f + i * 90f);
            p.Layer(corner.Polygon(-0.16f, 0.64f, 0f, 0.94f, 0.16f, 0.64f), palette.Gold, 0.025f);
        }
    }

    private static PaperPicture Heart(PaperPicture p, Color color) =>
        p.Layer(HeartShape(p), color).Line(p.Open(-0.48f, 0.28f, -0.34f, 0.44f), Cream, 0.10f);

    internal static SKPath HeartShape(PaperPicture p) => p.Polygon(
        0f, 0.42f, 0.16f, 0.62f, 0.46f, 0.68f, 0.74f, 0.48f, 0.78f, 0.14f, 0.62f, -0.16f, 0f, -0.76f, -0.62f, -0.16f, -0.78f, 0.14f, -0.74f,
        0.48f, -0.46f, 0.68f, -0.16f, 0.62f);
}
