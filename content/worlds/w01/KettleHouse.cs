using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>Builds the kettle in which the rats live.</summary>
internal static class KettleHouse
{
    private static readonly Color Dark = new(0.36f, 0.23f, 0.20f), Cream = new(0.98f, 0.90f, 0.74f);

    /// <summary>Adds a kettle as large as a house, open at the front like a doll's house.</summary>
    public static void Kettle(this Scenery scenery, float left, float right, float middle)
    {
        const float deep = 3.3f;
        const int corners = 28;
        Color enamel = new(0.40f, 0.66f, 0.78f), rim = new(0.22f, 0.36f, 0.52f), red = scenery.Palette.Cloth;
        var half = (right - left) / 2f;
        Vector2[] Belly(float size)
        {
            var belly = new Vector2[corners];
            for (var i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
                belly[i] = new Vector2(sin * (half + 0.2f) * size, Math.Max(0f, 1.2f + cos * 1.95f * size));
            }

            return belly;
        }

        var card = new Card { Fineness = 0.8f };
        // The parts are drawn from back to front: the handle and the spout, the kettle's body, and the room inside it.
        for (var i = 0; i < 10; i++)
            card.Paint(i is 4 or 5 ? red : rim).Beam(Handle(i), Handle(i + 1), i is 4 or 5 ? 0.36f : 0.24f);
        card.Paint(enamel).At(half - 0.9f, 0.7f, 0.12f)
            .Cutout(0.1f, new(0f, 0f), new(0f, 1.5f), new(2.1f, 2.5f), new(2.6f, 2.1f), new(1.2f, 0f))
            .Paint(rim).At(half - 0.9f, 0.7f, 0.1f).Cutout(0.14f, new(1.95f, 2.5f), new(2.15f, 2.66f), new(2.8f, 2.12f), new(2.6f, 1.96f));
        card.At(0f, 0f, 0f).Paint(rim).Cutout(0.1f, Belly(1.04f)).At(0f, 0f, -0.08f).Paint(enamel).Cutout(0.08f, Belly(1f));
        card.At(0f, 0f, -0.1f).Paint(Color.Lerp(enamel, Color.White, 0.6f))
            .Cutout(0f, new(-half * 0.74f, 2.5f), new(-half * 0.5f, 3.1f), new(-half * 0.42f, 3f), new(-half * 0.66f, 2.42f));
        card.At(0f, 0f, -0.14f).Paint(Cream).Cutout(0.06f, Belly(0.78f));
        for (var x = -half * 0.7f; x < half * 0.72f; x += 0.42f)
        {
            var high = 1.2f + 1.4f * MathF.Sqrt(1f - x * x / (half * half * 0.64f));
            card.At(x, 0f, -0.16f).Paint(new Color(0.96f, 0.74f, 0.50f))
                .Cutout(0f, new(-0.07f, 0f), new(-0.07f, high), new(0.07f, high), new(0.07f, 0f));
        }

        // Framed pictures of cheese on the wall, and a lamp.
        foreach (var (x, y) in ((float, float)[])[(-2f, 1.5f), (-1f, 1.8f), (1.2f, 1.6f)])
            card.At(x, y, -0.2f).Paint(scenery.Palette.Wood).Cutout(0.03f, RoundCards.Disc(12, 0.38f)).At(x, y, -0.22f).Paint(Color.White)
                .Cutout(0f, RoundCards.Disc(12, 0.3f)).Paint(scenery.Palette.Gold).At(x, y, -0.24f)
                .Cutout(0f, new(-0.2f, -0.12f), new(-0.2f, 0.02f), new(0.22f, 0.14f), new(0.22f, -0.12f)).Paint(Dark).At(x, y, -0.26f)
                .Cutout(0f, RoundCards.Disc(7, 0.045f)).At(x + 0.13f, y - 0.04f, -0.26f).Cutout(0f, RoundCards.Disc(7, 0.035f));
        card.At(0f, 0f, -0.5f).Paint(Dark).Block(0.1f, 2f, 0f, 0.03f, 0.7f, 0.03f).Shine(scenery.Palette.Lamp)
            .Cone(10, 0.34f, 0.12f, 1.75f, 2.05f).At(0f, 0f, 0f);
        scenery.Place("Kettle", card, new Vector3(left + half, 0f, middle + deep));

        var floor = new Card { Fineness = 0.6f };
        foreach (var (size, lift, color) in ((float, float, Color)[])
            [(1.02f, 0.004f, rim), (0.97f, 0.006f, enamel), (0.84f, 0.008f, Cream), (0.78f, 0.01f, red),
                (0.7f, 0.012f, Cream)])
            for (var i = 0; i < corners; i++)
            {
                var ((sinA, cosA), (sinB, cosB)) = (MathF.SinCos(i * MathF.Tau / corners), MathF.SinCos((i + 1) * MathF.Tau / corners));
                floor.Paint(color).Side(new(0f, lift, 0f), new Vector3(sinA * half, lift, cosA * deep) * size,
                    new Vector3(sinB * half, lift, cosB * deep) * size);
            }

        scenery.Place("Kettle's floor", floor, new Vector3(left + half, 0f, middle));
        scenery.Smoke(new Vector3(right + 1.6f, 3.2f, middle + deep));
        LivingRoom(scenery, left, middle + 1.9f);

        Vector3 Handle(int i)
        {
            var (sin, cos) = MathF.SinCos((i / 10f - 0.5f) * MathF.PI);
            return new Vector3(sin * half * 0.6f, 2.5f + cos * 1.35f, 0.2f);
        }
    }

    /// <summary>Adds the kettle's lid, which stands on its edge and blocks the door. The returned movement opens it.</summary>
    public static Moving KettleLid(this Scenery scenery, Vector3 at)
    {
        Color tin = new(0.66f, 0.76f, 0.80f), red = scenery.Palette.Cloth;
        var card = new Card { Fineness = 0.6f }.At(default, Quaternion.Euler(0f, 0f, 90f)).Paint(tin).Cone(18, 1.15f, 1.05f, -0.1f, 0.1f)
            .Paint(Color.Lerp(tin, Color.White, 0.4f)).Cone(18, 0.8f, 0.7f, 0.1f, 0.2f);
        card.Paint(red).Cone(10, 0.14f, 0.3f, 0.2f, 0.55f).Paint(red).At(default, Quaternion.Identity)
            .Block(0f, 0.86f, 0f, 0.24f, 0.2f, 0.5f);
        var lid = scenery.Place("Lid", card, at + Vector3.Up * 1.15f);
        Barriers.Shut(lid, default, new Vector3(0.5f, 2.3f, 2.3f));
        // The lid ends up flat on the ground, because a lid that stands next to the path would still seem to block it.
        return new Moving(lid, new Vector3(1.3f, -1.03f, -2.9f), new Vector3(0f, 0f, -90f), 2f);
    }

    private static void LivingRoom(Scenery scenery, float left, float far)
    {
        var palette = scenery.Palette;
        Color[] wool = [new(0.88f, 0.26f, 0.22f), new(0.26f, 0.46f, 0.80f), new(0.96f, 0.78f, 0.26f)];
        var card = new Card { Fineness = 0.6f };
        for (var i = 0; i < 3; i++)
        {
            var x = 1.4f + i * 1.9f;
            card.Paint(palette.Wood).Block(x, 0f, 0f, 1.3f, 0.3f, 0.7f).Paint(Color.White).Block(x - 0.45f, 0.3f, 0f, 0.35f, 0.12f, 0.55f)
                .Paint(wool[i]).Block(x + 0.18f, 0.3f, 0f, 0.9f, 0.1f, 0.72f);
            card.At(x + 0.95f, 0f, -0.15f).Paint(wool[i]).Cone(8, 0.1f, 0.14f, 0f, 0.2f).At(0f, 0f, 0f);
        }

        card.Paint(palette.Gold).Block(7f, 0f, 0f, 0.6f, 0.4f, 0.5f);
        scenery.Place("Living room", card, new Vector3(left, 0f, far));
        scenery.Light.Lamp(new Vector3(left + 4f, 1.6f, far - 0.6f), 3.6f, new Color(1f, 0.78f, 0.45f), 0.9f);
    }
}
