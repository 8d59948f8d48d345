using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Earth of corrugated card, mittens on long arms, and a kettle in which rats live.</summary>
internal static class BurrowParts
{
    private static readonly Color Liner = new(0.80f, 0.62f, 0.42f), Flute = new(0.66f, 0.47f, 0.30f), Dark = new(0.36f, 0.23f, 0.20f);

    /// <summary>A bank of earth as one sees card from its cut edge: waves, layer upon layer, with lost things stuck between them.</summary>
    public static void EarthBank(this Scenery scenery, float left, float right, float front, int layers, float foot = 0f)
    {
        const float thick = 0.5f, wave = 0.42f;
        var chance = Scenery.ChanceOf("Earth", new Vector3(left, 0f, front));
        var card = new Card { Fineness = 2f };
        for (var layer = 0; layer < layers; layer++)
        {
            float low = layer * thick, z = layer * 0.16f, from = left + chance.Range(0f, 0.4f), to = right - chance.Range(0f, 0.4f);
            card.Paint(Dark).Box(new Vector3(from, low, z), new Vector3(to, low + thick, z + 1f));
            card.Paint(Color.Lerp(Liner, Dark, 0.12f * (layer % 3)))
                .Box(new Vector3(from, low, z - 0.05f), new Vector3(to, low + 0.08f, z));
            card.Paint(Color.Lerp(Flute, Liner, 0.25f * (layer % 2)));
            var shift = chance.Value;
            for (var x = from; x < to - wave; x += wave / 4f)
            {
                float a = Crest(x), b = Crest(x + wave / 4f);
                card.Side(new(x, a - 0.05f, z - 0.03f), new(x, a + 0.05f, z - 0.03f), new(x + wave / 4f, b + 0.05f, z - 0.03f),
                    new(x + wave / 4f, b - 0.05f, z - 0.03f));
            }

            float Crest(float x) => low + 0.08f + (thick - 0.08f) * (0.5f + 0.38f * MathF.Sin((x / wave + shift) * MathF.Tau));
        }

        scenery.Place("Earth", card, new Vector3(0f, foot, front));
        Lost(scenery, left, right, front, layers * thick, foot);
    }

    /// <summary>The front of the stage below a meadow: the same card, with the ground's own sheets hanging over it.</summary>
    public static void StageFront(this Scenery scenery, float left, float right, float front, float top = 0f)
    {
        const int layers = 6;
        scenery.EarthBank(left, right, front - 0.04f - 0.16f * layers, layers, foot: top - 0.34f - 0.5f * layers);
    }

    /// <summary>A round door in the bank, as its tenants leave it of an evening: ajar, with light behind it and a mat before it.</summary>
    public static void RatHome(this Scenery scenery, Vector3 at, float radius, Color color)
    {
        const int corners = 18;
        Color brass = scenery.Palette.Gold, glow = new(0.98f, 0.62f, 0.20f);
        Vector2[] Disc(float size, float x = 0f, float y = 0f)
        {
            var disc = new Vector2[corners];
            for (var i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
                disc[i] = new Vector2(x + sin * size, y + radius + cos * size);
            }

            return disc;
        }

        var card = new Card { Fineness = 0.5f }.Paint(Liner).Cutout(0.16f, Disc(radius * 1.2f)).At(0f, 0f, -0.03f).Paint(Dark)
            .Cutout(0.05f, Disc(radius * 1.04f)).At(0f, 0f, -0.06f).Shine(glow).Cutout(0.02f, Disc(radius * 0.96f));
        // The leaf hangs on its left side and stands open by a third.
        card.At(new Vector3(-radius * 0.9f, 0f, -0.1f), Quaternion.Euler(0f, 38f, 0f)).Paint(color)
            .Cutout(0.08f, Disc(radius * 0.94f, radius * 0.9f)).Paint(brass).Block(radius * 1.6f, radius * 0.95f, -0.12f, 0.1f, 0.1f, 0.1f);
        card.At(default, Quaternion.Identity).Paint(color).Block(0f, 0f, -0.5f, radius * 1.4f, 0.03f, 0.5f);
        // Beside it a window with a cross.
        card.At(radius * 2.1f, radius * 0.7f, 0.12f).Paint(Liner).Cutout(0.1f, Disc(radius * 0.42f)).At(radius * 2.1f, radius * 0.7f, 0.06f)
            .Shine(glow).Cutout(0.02f, Disc(radius * 0.32f)).Paint(Liner).At(radius * 2.1f, radius * 0.7f, 0f)
            .Block(0f, radius * 0.66f, 0f, 0.07f, radius * 0.68f, 0.07f).Block(0f, radius * 0.97f, 0f, radius * 0.64f, 0.07f, 0.07f);
        scenery.Place("Rat's home", card, at);
        scenery.Light.Lamp(at + new Vector3(0f, radius, -0.8f), radius * 3.4f, new Color(1f, 0.76f, 0.38f), 0.55f);
    }

    /// <summary>Two mittens on long arms that hold a crank. They fall off it when somebody sleeps.</summary>
    public static Moving Mittens(this Scenery scenery, string name, Vector3 crank, float wall, Color wool)
    {
        var reach = wall - crank.z + 0.4f;
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
        {
            var hand = new Vector3(side * 0.2f, side * 0.06f, -reach);
            card.Paint(Color.Lerp(wool, Color.Black, 0.25f))
                .Beam(new Vector3(side * 0.42f, 0.5f, 0f), new Vector3(side * 0.5f, 0.55f, -reach * 0.5f), 0.13f);
            card.Beam(new Vector3(side * 0.5f, 0.55f, -reach * 0.5f), hand, 0.13f);
            card.Ball(hand, 0.21f, wool, Color.Lerp(wool, Color.White, 0.3f))
                .Ball(hand + new Vector3(-side * 0.16f, 0.12f, 0f), 0.09f, wool);
            card.Paint(Color.White).Block(hand.x + side * 0.05f, hand.y + 0.06f, hand.z + 0.24f, 0.24f, 0.2f, 0.1f);
        }

        var hands = scenery.Place(name, card, new Vector3(crank.x, 0.95f, wall));
        return new Moving(hands, new Vector3(0f, -0.25f, 0.3f), new Vector3(-14f, 0f, 0f), 0.5f, 0.4f);
    }

    /// <summary>Half a kettle that lies on its side, so that one sees who lives there.</summary>
    public static void Kettle(this Scenery scenery, float left, float right, float middle)
    {
        const float radius = 3.1f, height = 1.9f;
        Color tin = new(0.58f, 0.68f, 0.74f), soot = new(0.28f, 0.30f, 0.38f), shine = new(0.86f, 0.92f, 0.94f);
        var card = new Card { Fineness = 0.9f };
        const int strips = 9;
        for (var i = 0; i < strips; i++)
        {
            Vector3 a = Rib(i), b = Rib(i + 1);
            card.Paint(Color.Lerp(soot, tin, 0.15f + 0.5f * i / strips))
                .Side(a, b, b + Vector3.Right * (right - left), a + Vector3.Right * (right - left));
            foreach (var x in (float[])[0f, right - left])
                card.Paint(i % 3 == 1 ? shine : tin).Beam(a + Vector3.Right * x, b + Vector3.Right * x, 0.3f);
        }

        // Its foot and its shoulder close the two ends above the way through.
        foreach (var x in (float[])[0f, right - left])
            card.Paint(tin).Beam(new Vector3(x, 2.3f, -1.3f), new Vector3(x, 2.3f, 2.9f), 0.24f)
                .Beam(new Vector3(x, 0f, 1.25f), new Vector3(x, 2.3f, 1.25f), 0.24f);
        card.Paint(tin).Beam(new Vector3(5.5f, 4.4f, 1.6f), new Vector3(7f, 6f, 1.6f), 0.6f).Paint(soot)
            .Block(7.1f, 5.9f, 1.6f, 0.8f, 0.12f, 0.8f);
        scenery.Place("Kettle", card, new Vector3(left, 0f, middle));
        scenery.Smoke(new Vector3(left + 7.1f, 6.2f, middle + 1.6f));
        LivingRoom(scenery, left, middle + 1.9f);

        Vector3 Rib(int i)
        {
            var (sin, cos) = MathF.SinCos((-0.12f + 0.62f * i / strips) * MathF.PI);
            return new Vector3(0f, Math.Max(0f, height + sin * radius), cos * radius);
        }
    }

    /// <summary>The kettle's lid, which stands on its edge as a door and can be rolled away.</summary>
    public static Moving KettleLid(this Scenery scenery, Vector3 at)
    {
        Color tin = new(0.66f, 0.76f, 0.80f), red = scenery.Palette.Cloth;
        var card = new Card { Fineness = 0.6f }.At(default, Quaternion.Euler(0f, 0f, 90f)).Paint(tin).Cone(18, 1.15f, 1.05f, -0.1f, 0.1f)
            .Paint(Color.Lerp(tin, Color.White, 0.4f)).Cone(18, 0.8f, 0.7f, 0.1f, 0.2f);
        card.Paint(red).Cone(10, 0.14f, 0.3f, 0.2f, 0.55f).Paint(red).At(default, Quaternion.Identity)
            .Block(0f, 0.86f, 0f, 0.24f, 0.2f, 0.5f);
        var lid = scenery.Place("Lid", card, at + Vector3.Up * 1.15f);
        Barriers.Shut(lid, default, new Vector3(0.5f, 2.3f, 2.3f));
        return new Moving(lid, Vector3.Forward * 2.4f, new Vector3(120f, 0f, 0f), 2f);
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

    private static void Lost(Scenery scenery, float left, float right, float front, float height, float foot)
    {
        var chance = Scenery.ChanceOf("Lost", new Vector3(left, 0f, front));
        var card = new Card { Fineness = 0.6f };
        for (var x = left + 2f; x < right - 2f; x += chance.Range(3f, 5f))
        {
            var at = new Vector3(x, chance.Range(0.8f, height - 0.7f), -0.14f);
            card.At(at, Quaternion.Euler(-90f, 0f, chance.Range(-25f, 25f)));
            switch ((int)(x * 0.6f) % 3)
            {
                case 0:
                    card.Paint(Color.Lerp(scenery.Palette.Cloth, scenery.Palette.Water, chance.Value)).Cone(14, 0.34f, 0.3f, 0f, 0.1f)
                        .Paint(Dark).Block(-0.08f, 0.1f, 0f, 0.07f, 0.02f, 0.07f).Block(0.08f, 0.1f, 0f, 0.07f, 0.02f, 0.07f);
                    break;
                case 1:
                    card.Paint(new Color(0.82f, 0.86f, 0.88f)).Block(0.3f, 0f, 0f, 0.9f, 0.05f, 0.09f).Cone(10, 0.2f, 0.16f, 0f, 0.08f);
                    break;
                default:
                    card.Paint(new Color(0.97f, 0.94f, 0.86f)).Block(0f, 0f, 0f, 0.8f, 0.03f, 0.55f).Paint(scenery.Palette.Water)
                        .Block(0.24f, 0.03f, 0.12f, 0.18f, 0.01f, 0.2f);
                    break;
            }
        }

        scenery.Place("Lost things", card, new Vector3(0f, foot, front));
    }
}
