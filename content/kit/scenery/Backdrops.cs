using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds scenery far behind the stage.</summary>
public static class Backdrops
{
    /// <summary>Adds the painted sky, large enough for every view.</summary>
    public static void Backdrop(this Scenery scenery, Vector3 at)
    {
        var sheet = scenery.Place("Backdrop",
            new Card { Fineness = 500f }.Side(new(-60f, -60f), new(-60f, 60f), new(60f, 60f), new(60f, -60f)), at);
        sheet.Transform.Rotation = Views.Rotation;
        scenery.Keep(sheet, new Material("Level/Backdrop") { Name = "Backdrop" });
    }

    /// <summary>Creates a square mesh that faces the camera, given half its side length.</summary>
    internal static Mesh Square(string name, float half) => new(name)
    {
        Vertices = [new(-half, -half), new(-half, half), new(half, half), new(half, -half)],
        Uvs = [new(0f, 0f), new(0f, 1f), new(1f, 1f), new(1f, 0f)],
        Triangles = [0, 1, 2, 0, 2, 3],
    };

    /// <summary>Adds a range of hills cut from one sheet, optionally with firs along its edge.</summary>
    public static void Hills(this Scenery scenery, Vector3 at, float width, float height, Color color, int seed, bool firs = false)
    {
        var random = new RandomSource(seed);
        const int points = 40;
        var edge = new Vector2[points];
        float phase = random.Range(0f, 6f), second = random.Range(0f, 6f);
        for (var i = 0; i < points; i++)
        {
            var x = (i / (points - 1f) - 0.5f) * width;
            edge[i] = new Vector2(x, height * (0.62f + 0.26f * MathF.Sin(x * 0.36f + phase) + 0.12f * MathF.Sin(x * 0.9f + second)));
        }

        var card = new Card { Fineness = 3f }.Paint(color).Skyline(0.1f, -4f, edge);
        for (var i = 1; firs && i < points - 1; i++)
        {
            if (random.Value < 0.35f) continue;
            float x = edge[i].x + random.Range(-0.2f, 0.2f), y = edge[i].y - 0.15f, up = random.Range(0.8f, 1.4f);
            card.At(x, y, 0f).Cutout(0.08f, new(-0.30f * up, 0f), new(0f, up), new(0.30f * up, 0f));
            card.At(x, y + 0.35f * up, 0f).Cutout(0.08f, new(-0.23f * up, 0f), new(0f, up * 0.9f), new(0.23f * up, 0f));
        }

        scenery.Place("Hills", card, at);
    }

    /// <summary>Adds a moon: a glowing disc that hangs from a string.</summary>
    public static SceneObject Moon(this Scenery scenery, Vector3 at, float radius, Color color)
    {
        var disc = RoundCards.Disc(24, radius);
        var card = new Card { Fineness = 3f }.Shine(color).Cutout(0.1f, disc);
        card.Paint(Color.Lerp(color, scenery.Palette.Gold, 0.5f)).At(0f, 0f, 0.15f).Cutout(0.06f, RoundCards.Disc(24, radius * 1.1f));
        // Positions and sizes of the craters, which are slightly off-centre.
        (float X, float Y, float Size)[] craters = [(-0.42f, 0.28f, 0.20f), (0.30f, 0.48f, 0.12f), (0.22f, -0.12f, 0.26f),
            (-0.30f, -0.42f, 0.14f), (0.55f, 0.1f, 0.09f)];
        foreach (var (x, y, size) in craters)
            card.Shine(scenery.Palette.Gold * 0.82f).At(x * radius, y * radius, -0.05f).Cutout(0.04f, RoundCards.Disc(14, size * radius));
        card.At(0f, 0f, 0f);
        String(card, radius);
        var moon = scenery.Place("Moon", card, at);
        moon.Add<Swaying>().degrees = new Vector3(0f, 0f, 1.5f);
        return moon;
    }

    /// <summary>Adds a glowing sun with rays of gold card, which hangs from a string.</summary>
    public static SceneObject Sun(this Scenery scenery, Vector3 at, float radius, Color color)
    {
        const int rays = 18;
        var card = new Card { Fineness = 3f }.Shine(color).Cutout(0.1f, RoundCards.Disc(28, radius));
        for (var i = 0; i < rays; i++)
            card.At(new Vector3(0f, 0f, 0.15f), Quaternion.Euler(0f, 0f, i * 360f / rays))
                .Paint(Color.Lerp(scenery.Palette.Gold, color, i % 2 * 0.5f))
                .Cutout(0.05f, new(-radius * 0.16f, radius), new(0f, radius * (1.45f - i % 2 * 0.18f)), new(radius * 0.16f, radius));
        String(card.At(0f, 0f, 0f), radius);
        var sun = scenery.Place("Sun", card, at);
        sun.Add<Swaying>().degrees = new Vector3(0f, 0f, 5f);
        return sun;
    }

    /// <summary>Adds a star with five points, which swings on a string.</summary>
    public static void Star(this Scenery scenery, Vector3 at, float radius)
    {
        var random = Scenery.ChanceOf("Star", at);
        var card = new Card().Shine(scenery.Palette.Window);
        for (var i = 0; i < 5; i++)
        {
            Vector2 Point(float index, float reach) =>
                new(MathF.Sin(index * MathF.Tau / 10f) * reach, MathF.Cos(index * MathF.Tau / 10f) * reach);
            card.Cutout(0.05f, default, Point(i * 2 - 1, radius * 0.45f), Point(i * 2, radius), Point(i * 2 + 1, radius * 0.45f));
        }

        String(card, radius);
        var sway = scenery.Place("Star", card, at).Add<Swaying>();
        sway.degrees = new Vector3(0f, 24f, 3f);
        sway.seconds = random.Range(4f, 7f);
        sway.phase = random.Value;
    }

    /// <summary>Adds a cloud of two sheets, which drifts to and fro.</summary>
    public static void Cloud(this Scenery scenery, Vector3 at, float width, Color color)
    {
        var random = Scenery.ChanceOf("Cloud", at);
        var card = new Card { Fineness = 3f };
        for (var sheet = 0; sheet < 2; sheet++)
        {
            card.Paint(Color.Lerp(color, Color.White, 0.18f * (1 - sheet)));
            (float X, float Size)[] puffs = [(-0.34f, 0.13f), (-0.14f, 0.20f), (0.09f, 0.24f), (0.32f, 0.15f)];
            foreach (var (x, size) in puffs)
                card.At((x + sheet * 0.07f) * width, sheet * 0.06f * width, sheet * 0.2f).Cutout(0.06f, Half(12, size * width));
        }

        var sway = scenery.Place("Cloud", card, at).Add<Swaying>();
        sway.way = new Vector3(0.5f, 0f, 0f);
        sway.seconds = 19f;
        sway.phase = random.Value;
    }

    private static void String(Card card, float from) =>
        card.Paint(new Color(0.95f, 0.88f, 0.76f))
            .Cutout(0f, new(-0.012f, from * 0.9f), new(-0.012f, 14f), new(0.012f, 14f), new(0.012f, from * 0.9f));

    private static Vector2[] Half(int corners, float radius)
    {
        var half = new Vector2[corners + 1];
        for (var i = 0; i <= corners; i++)
            half[i] = new Vector2(-MathF.Cos(i * MathF.PI / corners), MathF.Sin(i * MathF.PI / corners)) * radius;
        return half;
    }
}
