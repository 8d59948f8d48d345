using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>Builds decoration on the lake, out of the hero's reach.</summary>
internal static class LakeShore
{
    private static readonly Color Reed = new(0.20f, 0.42f, 0.46f), Rim = new(0.56f, 0.66f, 0.86f);

    /// <summary>Adds rows of card waves that slide past each other, as in an old theatre.</summary>
    public static void InkWaves(this Scenery lake, float left, float right, float near, float far, int rows, Color ink)
    {
        const float wave = 1.3f, high = 0.46f;
        for (var row = 0; row < rows; row++)
        {
            var z = far + (near - far) * row / Math.Max(1, rows - 1);
            var count = (int)MathF.Ceiling((right - left) / wave * 6f) + 1;
            Vector2[] edge = new Vector2[count], line = new Vector2[count];
            for (var i = 0; i < count; i++)
            {
                // Each wave rises slowly and falls steeply.
                var t = i % 6 / 6f;
                edge[i] = new Vector2(left + i * wave / 6f - 0.3f * t * t, high * (0.15f + t * t));
                line[i] = edge[i] + Vector2.Up * 0.045f;
            }

            var color = Color.Lerp(ink, lake.Palette.Sky[1], 0.26f + 0.11f * (row % 3));
            var strip = lake.Place("Ink wave", new Card { Fineness = 1f }.Paint(Color.Lerp(color, Rim, 0.55f)).Skyline(0f, 0f, line)
                .At(0f, 0f, -0.02f).Paint(color).Skyline(0f, -0.3f, edge).At(0f, 0f, 0f), new Vector3(0f, 0.01f, z));
            strip.Transform.LocalRotation = Quaternion.Euler(30f, 0f, 0f);
            var sways = strip.Add<Swaying>();
            sways.way = new Vector3(row % 2 == 0 ? 0.35f : -0.35f, 0f, 0f);
            sways.seconds = 5.5f;
            sways.phase = row * 0.17f;
        }
    }

    public static void Reeds(this Scenery lake, Vector3 at, int count, float size = 1f)
    {
        var chance = Scenery.ChanceOf("Reeds", at);
        var card = new Card { Fineness = 0.6f };
        for (var i = 0; i < count; i++)
        {
            float x = chance.Range(-0.9f, 0.9f) * size, z = chance.Range(-0.4f, 0.4f) * size, tall = chance.Range(1.1f, 2.1f) * size,
                lean = chance.Range(-12f, 12f);
            card.At(new Vector3(x, 0f, z), Quaternion.Euler(0f, 0f, lean)).Paint(Color.Lerp(Reed, Rim, 0.25f * chance.Value));
            if (i % 3 > 0)
            {
                card.Cutout(0.02f, new(-0.07f * size, 0f), new(0.05f * size * lean / 12f, tall), new(0.07f * size, 0f));
                continue;
            }

            card.Cutout(0.02f, new(-0.02f * size, 0f), new(-0.02f * size, tall), new(0.02f * size, tall), new(0.02f * size, 0f))
                .Paint(Color.Lerp(lake.Palette.Wood, lake.Palette.Blossom, 0.2f))
                .Cone(7, 0.07f * size, 0.07f * size, tall * 0.72f, tall * 0.95f);
        }

        var sways = lake.Place("Reeds", card.At(0f, 0f, 0f), at).Add<Swaying>();
        sways.degrees = new Vector3(0f, 0f, 2.5f);
        sways.seconds = 4.5f;
        sways.phase = chance.Value;
    }

    /// <summary>Adds lily pads; some of them have a closed bud.</summary>
    public static void Lilies(this Scenery lake, Vector3 at, int count)
    {
        var chance = Scenery.ChanceOf("Lilies", at);
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + chance.Value);
            float away = 0.45f * MathF.Sqrt(i + 0.5f), radius = chance.Range(0.2f, 0.34f);
            card.At(sin * away * 1.5f, 0.012f + 0.002f * i, cos * away, chance.Range(0f, 360f))
                .Paint(Color.Lerp(Reed, lake.Palette.Leaves, 0.5f))
                .Ring(0f, radius, 14, 18f, 342f);
            if (i % 3 == 0)
                card.Paint(lake.Palette.Blossom).Cone(6, 0.05f, 0.1f, 0f, 0.12f).Paint(Color.Lerp(lake.Palette.Blossom, Color.White, 0.4f))
                    .Cone(6, 0.1f, 0f, 0.12f, 0.3f);
        }

        lake.Place("Lilies", card.At(0f, 0f, 0f), at);
    }

    /// <summary>Adds an umbrella that drifts on the lake with a passenger in it.</summary>
    public static void DriftingUmbrella(this Scenery lake, Vector3 at, float degrees, bool isYellow = false)
    {
        var boat = new SceneObject("Drifting umbrella") { Transform = { Position = at, Rotation = Quaternion.Euler(0f, degrees, 0f) } };
        Color cloth = isYellow ? new(1f, 0.80f, 0.26f) : new(0.66f, 0.50f, 0.84f), inside = Color.Lerp(cloth, Color.Black, 0.45f);
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < 8; i++)
        {
            Vector3 a = Rib(i, 1.15f, 0.42f), b = Rib(i + 1, 1.15f, 0.42f), c = Rib(i, 0.62f, 0.04f), d = Rib(i + 1, 0.62f, 0.04f);
            card.Paint(Color.Lerp(cloth, Color.White, i % 2 * 0.14f)).Side(c, d, b, a).Paint(Color.Lerp(inside, cloth, i % 2 * 0.3f))
                .Side(a, b, d, c).Side(c, d, Vector3.Up * 0.02f);
        }

        card.Paint(lake.Palette.Gold).Beam(Vector3.Zero, new Vector3(0.5f, 1.5f, 0.1f), 0.05f)
            .Beam(new Vector3(0.5f, 1.5f, 0.1f), new Vector3(0.72f, 1.5f, 0.1f), 0.06f).Beam(new Vector3(0.72f, 1.5f, 0.1f),
                new Vector3(0.7f, 1.32f, 0.1f), 0.06f);
        lake.Place("Umbrella that floats", card, Vector3.Up * 0.14f, 0f, boat.Transform);
        var sways = boat.Add<Swaying>();
        sways.way = new Vector3(0.3f, 0.03f, 0.1f);
        sways.degrees = new Vector3(4f, 9f, 5f);
        sways.seconds = 6.5f;
        sways.phase = at.x * 0.1f;

        static Vector3 Rib(int index, float radius, float height)
        {
            var (sin, cos) = MathF.SinCos(-index * MathF.Tau / 8f);
            return new Vector3(cos * radius, height, sin * radius);
        }
    }
}
