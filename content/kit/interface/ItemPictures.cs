using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Images of the items that the hero can carry, named after the items.</summary>
internal static class ItemPictures
{
    public static void Add(PictureSheet sheet)
    {
        Machines(sheet);
        Nature(sheet);
        Belongings(sheet);
    }

    private static void Machines(PictureSheet sheet)
    {
        sheet.Add("Items/HANDLE_01", static p =>
        {
            var arm = p.Part(-0.06f, -0.04f, 1f, -30f);
            p.Layer(arm.Bar(-0.64f, -0.13f, 0.56f, 0.13f, 0.13f), Tin).Layer(arm.Disc(-0.52f, 0f, 0.26f), Gold)
                .Paint(arm.Bar(-0.61f, -0.09f, -0.43f, 0.09f), Ink).Layer(arm.Bar(0.32f, -0.02f, 0.62f, 0.74f, 0.14f), Red);
        });
        Color[] colors = [Red, Blue, Green, Violet, Rose];
        for (var i = 0; i < colors.Length; i++)
        {
            int stripes = i + 1;
            var color = colors[i];
            sheet.Add($"Items/BATTERY_0{i + 1}", p =>
            {
                Battery(p, color)
                    .Paint(p.Polygon(0.10f, 0.28f, -0.22f, -0.12f, -0.02f, -0.12f, -0.10f, -0.46f, 0.22f, -0.04f, 0.02f, -0.04f), Gold);
                for (var k = 0; k < stripes; k++)
                    p.Paint(p.Bar(-0.04f + (k - (stripes - 1) / 2f) * 0.13f, -0.66f, 0.04f + (k - (stripes - 1) / 2f) * 0.13f, -0.54f,
                        0.03f), Cream);
            });
        }

        sheet.Add("Items/BATTERY_EMPTY", static p => Battery(p, Slate)
            .Line(p.Polygon(0.10f, 0.28f, -0.22f, -0.12f, -0.02f, -0.12f, -0.10f, -0.46f, 0.22f, -0.04f, 0.02f, -0.04f), Ink, 0.05f));
        sheet.Add("Items/TRUMPETPISTON_01", static p =>
        {
            var piston = p.Part(0f, 0f, 1f, -18f);
            p.Layer(piston.Bar(-0.07f, 0.2f, 0.07f, 0.66f), Tin).Layer(piston.Bar(-0.26f, 0.60f, 0.26f, 0.78f, 0.09f), Cream)
                .Layer(piston.Bar(-0.24f, -0.82f, 0.24f, 0.32f, 0.06f), Gold);
            for (var i = 0; i < 3; i++) p.Paint(piston.Disc(i == 1 ? 0.06f : -0.06f, 0.08f - i * 0.32f, 0.09f), Ink);
        });
        sheet.Add("Items/METAL_DISC", static p =>
        {
            p.Layer(p.Disc(0f, 0f, 0.80f), Tin).Line(p.Disc(0f, 0f, 0.62f), Slate, 0.03f).Line(p.Disc(0f, 0f, 0.40f), Slate, 0.03f);
            for (var i = 0; i < 14; i++)
            {
                var slot = p.Part(0f, 0f, 1f, i * 137.5f);
                p.Paint(slot.Bar(-0.03f, 0.34f + i % 3 * 0.13f, 0.03f, 0.45f + i % 3 * 0.13f, 0.02f), Ink);
            }

            p.Layer(p.Disc(0f, 0f, 0.20f), Gold, 0.02f).Paint(p.Disc(0f, 0f, 0.07f), Ink);
        });
        sheet.Add("Items/WIND_UP_KEY", static p =>
        {
            var key = p.Part(0.02f, 0f, 1f, -35f);
            p.Layer(key.Bar(-0.09f, -0.80f, 0.09f, 0.2f, 0.03f), Tin).Strip(key.Disc(-0.30f, 0.38f, 0.22f), Gold, 0.18f)
                .Strip(key.Disc(0.30f, 0.38f, 0.22f), Gold, 0.18f).Layer(key.Disc(0f, 0.26f, 0.14f), Gold)
                .Layer(key.Bar(-0.16f, -0.84f, 0.16f, -0.62f, 0.03f), Tin);
        });
        sheet.Add("Items/GEAR_MEDIUM", static p => p.Layer(p.Rays(0f, 0f, 9, 0.84f, 0.62f, 0.5f), Gold)
            .Paint(p.Disc(0f, 0f, 0.44f), Color.Lerp(Gold, Wood, 0.45f)).Layer(p.Disc(0f, 0f, 0.24f), Tin, 0.02f)
            .Paint(p.Bar(-0.08f, -0.08f, 0.08f, 0.08f), Ink));
        sheet.Add("Items/BELT", static p =>
        {
            // Draws a drive belt around two wheels.
            var belt = p.Part(0f, 0f, 1f, 28f);
            p.Layer(belt.Disc(-0.40f, 0f, 0.34f), Tin).Paint(belt.Disc(-0.40f, 0f, 0.09f), Ink).Layer(belt.Disc(0.50f, 0f, 0.22f), Gold)
                .Paint(belt.Disc(0.50f, 0f, 0.07f), Ink);
            p.Strip(belt.Polygon(-0.46f, 0.42f, 0.52f, 0.30f, 0.72f, 0.22f, 0.80f, 0f, 0.72f, -0.22f, 0.52f, -0.30f, -0.46f, -0.42f, -0.74f,
                -0.28f, -0.84f, 0f, -0.74f, 0.28f), Wood, 0.15f);
        });
        sheet.Add("Items/CHEAT", static p => p.Layer(p.Rays(0f, -0.04f, 5, 0.88f, 0.40f), Gold).Word("!", 0f, -0.06f, 0.8f, Red));
    }

    private static void Nature(PictureSheet sheet)
    {
        sheet.Add("Items/SEEDLING", static p => p
            .Strip(p.Open(0f, -0.50f, 0.02f, 0.06f), Green, 0.10f)
            .Layer(p.Round(0f, 0f, -0.20f, 0.60f, -0.92f, 0.66f, -0.66f, 0.02f), Green)
            .Layer(p.Round(0f, 0f, 0.14f, 0.72f, 0.92f, 0.84f, 0.70f, 0.10f), Color.Lerp(Green, Gold, 0.3f))
            .Layer(p.Round(-0.62f, -0.36f, 0.62f, -0.36f, 0.56f, -0.90f, -0.56f, -0.90f), Wood));
        sheet.Add("Items/NUT", static p =>
        {
            var nut = p.Part(0f, 0f, 1f, 16f);
            p.Layer(nut.Round(-0.60f, 0.30f, 0.60f, 0.30f, 0.62f, -0.44f, 0f, -1.02f, -0.62f, -0.44f), Color.Lerp(Gold, Wood, 0.5f))
                .Line(nut.Open(-0.26f, -0.02f, -0.22f, -0.34f), Cream, 0.08f);
            p.Strip(nut.Open(0f, 0.5f, 0.08f, 0.80f), Wood, 0.12f)
                .Layer(nut.Round(-0.78f, 0.12f, -0.62f, 0.72f, 0.62f, 0.72f, 0.78f, 0.12f, 0f, 0.20f), Wood);
            for (var i = -1; i <= 1; i++) p.Line(nut.Open(i * 0.28f - 0.08f, 0.26f, i * 0.24f + 0.08f, 0.50f), Gold, 0.04f);
        });
        sheet.Add("Items/SEED", static p =>
        {
            var seed = p.Part(0f, 0f, 1f, -24f);
            p.Layer(seed.Round(0f, 1.04f, 0.52f, 0.10f, 0.52f, -0.76f, -0.52f, -0.76f, -0.52f, 0.10f), Cream);
            foreach (var x in (float[])[-0.24f, 0f, 0.24f])
                p.Line(seed.Open(x * 0.3f, 0.40f, x * 1.1f, -0.10f, x * 0.9f, -0.50f), Ink, 0.07f);
        });
        // All ice cube items share the same image.
        foreach (var ice in (string[])["ICECUBES", "ICECUBES_02", "ICECUBES_03", "ICECUBES_04"])
            sheet.Add("Items/" + ice, static p =>
            {
                // The ice cubes are drawn from back to front.
                foreach (var (x, y) in ((float, float)[])[(0f, 0.36f), (-0.42f, -0.34f), (0.42f, -0.34f)]) Cube(p.Part(x, y, 1f));
            });
    }

    private static void Belongings(PictureSheet sheet)
    {
        sheet.Add("Items/HOOKROPE_01", static p => p
            .Strip(p.Disc(-0.12f, -0.24f, 0.46f), Color.Lerp(Gold, Wood, 0.4f), 0.17f)
            .Strip(p.Disc(-0.02f, -0.14f, 0.42f), Color.Lerp(Gold, Wood, 0.25f), 0.17f)
            .Strip(p.Open(0.32f, 0.10f, 0.38f, 0.50f), Color.Lerp(Gold, Wood, 0.25f), 0.13f)
            .Strip(p.Open(0.38f, 0.50f, 0.36f, 0.78f, 0.08f, 0.82f, -0.08f, 0.62f, 0.02f, 0.44f), Tin, 0.15f));
        sheet.Add("Items/TEDDYCAT", static p =>
        {
            var fur = Color.Lerp(Gold, Wood, 0.35f);
            foreach (var side in (float[])[-1f, 1f])
                p.Layer(p.Polygon(side * 0.74f, 0.84f, side * 0.14f, 0.50f, side * 0.66f, 0.10f), fur)
                    .Paint(p.Polygon(side * 0.62f, 0.64f, side * 0.36f, 0.48f, side * 0.58f, 0.30f), Rose);
            p.Layer(p.Round(-0.70f, 0.62f, 0.70f, 0.62f, 1.0f, -0.20f, 0.50f, -0.90f, -0.50f, -0.90f, -1.0f, -0.20f), fur)
                .Paint(p.Round(-0.36f, 0f, 0.36f, 0f, 0.42f, -0.56f, -0.42f, -0.56f), Cream);
            foreach (var side in (float[])[-1f, 1f])
                p.Paint(p.Disc(side * 0.36f, 0.10f, 0.12f), Ink).Paint(p.Disc(side * 0.36f - 0.04f, 0.14f, 0.035f), Cream);
            p.Paint(p.Polygon(-0.10f, -0.10f, 0.10f, -0.10f, 0f, -0.22f), Red).Line(p.Open(0f, -0.20f, 0f, -0.30f), Ink, 0.04f)
                .Line(p.Open(-0.16f, -0.32f, 0f, -0.30f, 0.16f, -0.32f), Ink, 0.04f);
            for (var i = 0; i < 3; i++) p.Line(p.Open(-0.10f + i * 0.1f, 0.34f, -0.10f + i * 0.1f, 0.46f), Wood, 0.035f);
        });
        sheet.Add("Items/FLUTE", static p =>
        {
            var flute = p.Part(0f, 0f, 1f, -45f);
            p.Layer(flute.Bar(-0.15f, -0.98f, 0.15f, 0.98f, 0.08f), Color.Lerp(Wood, Gold, 0.3f));
            foreach (var y in (float[])[-0.80f, 0.50f, 0.82f]) p.Layer(flute.Bar(-0.18f, y - 0.06f, 0.18f, y + 0.06f, 0.02f), Gold, 0.01f);
            for (var i = 0; i < 5; i++) p.Paint(flute.Disc(0f, 0.30f - i * 0.21f, 0.06f), Ink);
            p.Paint(flute.Disc(0f, 0.66f, 0.06f), Ink);
        });
        sheet.Add("Items/POISONFLASK", static p => p
            .Layer(p.Bar(-0.14f, 0.50f, 0.14f, 0.86f, 0.05f), Wood)
            .Layer(p.Polygon(-0.18f, 0.56f, 0.18f, 0.56f, 0.18f, 0.20f, 0.62f, -0.24f, 0.62f, -0.58f, 0.40f, -0.80f, -0.40f, -0.80f, -0.62f,
                -0.58f, -0.62f, -0.24f, -0.18f, 0.20f), Tin)
            .Paint(p.Polygon(-0.53f, -0.22f, 0.53f, -0.22f, 0.53f, -0.54f, 0.36f, -0.71f, -0.36f, -0.71f, -0.53f, -0.54f), Green)
            .Paint(p.Disc(-0.24f, -0.34f, 0.06f), Cream).Paint(p.Disc(0.30f, -0.50f, 0.08f), Cream)
            .Line(p.Open(-0.14f, -0.58f, 0.10f, -0.36f), Ink, 0.08f).Line(p.Open(-0.14f, -0.36f, 0.10f, -0.58f), Ink, 0.08f));
        sheet.Add("Items/PLAGUEMASK", static p => p
            .Layer(p.Round(-0.86f, 0.80f, 0.30f, 0.98f, 0.62f, 0.20f, 1.10f, -0.96f, 0.10f, -0.46f, -0.76f, -0.56f), Cream)
            .Strip(p.Disc(-0.20f, 0.22f, 0.20f), Gold, 0.10f).Paint(p.Disc(-0.20f, 0.22f, 0.16f), Ink)
            .Paint(p.Disc(-0.26f, 0.28f, 0.05f), Cream)
            .Line(p.Open(0.20f, -0.10f, 0.70f, -0.56f), Wood, 0.05f).Line(p.Open(-0.66f, 0.44f, -0.70f, -0.22f), Wood, 0.06f));
        sheet.Add("Items/SPIDERMASK", static p =>
        {
            foreach (var side in (float[])[-1f, 1f])
                for (var i = 0; i < 3; i++)
                    p.Strip(p.Open(side * 0.40f, 0.20f - i * 0.28f, side * 0.74f, 0.50f - i * 0.34f, side * 0.86f, 0.16f - i * 0.36f),
                        Violet, 0.10f);
            p.Layer(p.Round(-0.56f, 0.92f, 0.56f, 0.92f, 0.74f, 0f, 0.30f, -0.92f, -0.30f, -0.92f, -0.74f, 0f), Violet);
            foreach (var side in (float[])[-1f, 1f])
                p.Layer(p.Disc(side * 0.24f, 0.12f, 0.17f), Ink, 0.03f).Paint(p.Disc(side * 0.18f, 0.48f, 0.09f), Gold)
                    .Paint(p.Disc(side * 0.42f, 0.38f, 0.06f), Gold)
                    .Paint(p.Polygon(side * 0.06f, -0.36f, side * 0.24f, -0.34f, side * 0.12f, -0.62f), Cream);
        });
        sheet.Add("Items/BOTTLEOPENER", static p =>
        {
            var opener = p.Part(0f, 0f, 1f, -40f);
            p.Layer(opener.Bar(-0.14f, -0.92f, 0.14f, 0.20f, 0.12f), Red)
                .Strip(opener.Round(-0.42f, 0.10f, 0.42f, 0.10f, 0.46f, 0.90f, -0.46f, 0.90f), Tin, 0.17f)
                .Layer(opener.Polygon(-0.12f, 0.14f, 0.12f, 0.14f, 0f, 0.40f), Tin, 0.02f).Paint(opener.Disc(0f, -0.74f, 0.05f), Ink);
        });
        sheet.Add("Items/CAP", static p =>
        {
            var cap = p.Part(-0.09f, -0.08f, 0.92f);
            p.Layer(cap.Round(-0.66f, -0.30f, -0.72f, 0.60f, 0.10f, 0.92f, 0.62f, 0.50f, 0.56f, -0.34f), Red)
                .Line(cap.Open(-0.04f, 0.62f, -0.10f, 0.20f, -0.06f, -0.10f), Color.Lerp(Red, Ink, 0.4f), 0.04f)
                .Paint(cap.Disc(-0.03f, 0.62f, 0.08f), Gold);
            p.Layer(cap.Round(-0.10f, -0.02f, 0.90f, 0f, 1.10f, -0.44f, 0.10f, -0.50f, -0.70f, -0.44f), Color.Lerp(Red, Ink, 0.25f));
        });
        sheet.Add("Items/HEROSPICTURE", static p => p
            .Layer(p.Bar(-0.72f, -0.84f, 0.72f, 0.84f, 0.06f), Gold).Paint(p.Bar(-0.54f, -0.66f, 0.54f, 0.66f), Blue)
            .Paint(p.Polygon(-0.54f, -0.66f, -0.54f, -0.30f, 0f, -0.10f, 0.54f, -0.30f, 0.54f, -0.66f), Green)
            .Layer(p.Polygon(-0.34f, 0.16f, 0f, 0.56f, 0.34f, 0.16f, 0.24f, -0.20f, -0.24f, -0.20f), Tin, 0.02f)
            .Paint(p.Bar(-0.24f, -0.04f, 0.24f, 0.12f, 0.03f), Ink).Paint(p.Disc(-0.10f, 0.04f, 0.04f), Cream)
            .Paint(p.Disc(0.10f, 0.04f, 0.04f), Cream)
            .Layer(p.Polygon(-0.32f, -0.14f, 0.32f, -0.14f, 0.28f, -0.34f, 0.42f, -0.62f, 0.20f, -0.62f, 0.12f, -0.34f, -0.28f, -0.34f),
                Red, 0.02f));
    }

    private static PaperPicture Battery(PaperPicture p, Color color) => p
        .Layer(p.Bar(-0.15f, 0.52f, 0.15f, 0.82f, 0.05f), Tin).Layer(p.Bar(-0.42f, -0.80f, 0.42f, 0.64f, 0.10f), color)
        .Layer(p.Bar(-0.42f, 0.34f, 0.42f, 0.64f, 0.10f), Gold);

    private static PaperPicture Cube(PaperPicture p) => p
        .Layer(p.Polygon(0f, 0.44f, 0.40f, 0.24f, 0.40f, -0.22f, 0f, -0.44f, -0.40f, -0.22f, -0.40f, 0.24f), new Color(0.62f, 0.84f, 0.95f))
        .Paint(p.Polygon(0f, 0.40f, 0.36f, 0.22f, 0f, 0.04f, -0.36f, 0.22f), new Color(0.90f, 0.98f, 1f))
        .Line(p.Open(-0.36f, 0.22f, 0f, 0.04f, 0.36f, 0.22f), Cream, 0.035f).Line(p.Open(0f, 0.04f, 0f, -0.40f), Cream, 0.035f)
        .Line(p.Open(-0.26f, -0.02f, -0.22f, -0.16f), Cream, 0.06f);
}
