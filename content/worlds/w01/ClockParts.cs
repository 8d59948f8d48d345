using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>Builds the props of the flower clock: musical flowers, a tower with a bell, and a clock face in the grass.</summary>
internal static class ClockParts
{
    private static readonly Color Rose = new(0.96f, 0.50f, 0.56f);

    /// <summary>Adds tulips around a flower bed. They are hidden in the soil until the returned movement starts.</summary>
    public static Moving Tulips(this Scenery scenery, string name, Vector3 middle, float width, float depth, Color color)
    {
        const float apart = 0.5f, deep = 0.75f;
        var chance = Scenery.ChanceOf(name, middle);
        var card = new Card { Fineness = 0.4f };
        int columns = (int)(width / apart), rows = (int)(depth / apart);
        for (var column = 0; column <= columns; column++)
            for (var row = 0; row <= rows; row++)
                if (column == 0 || column == columns || row == 0 || row == rows)
                    Tulip((column / (float)columns - 0.5f) * width, (row / (float)rows - 0.5f) * depth);
        return new Moving(scenery.Place(name, card, middle + Vector3.Down * deep), Vector3.Up * deep, there: 1.6f);

        void Tulip(float x, float z)
        {
            var high = chance.Range(0.28f, 0.46f);
            card.At(x + chance.Range(-0.08f, 0.08f), 0f, z + chance.Range(-0.08f, 0.08f), chance.Range(0f, 90f)).Paint(BandFlowers.Stem)
                .Cone(4, 0.03f, 0.03f, 0f, high).Paint(Color.Lerp(color, Color.White, chance.Range(0f, 0.35f)))
                .Cone(6, 0.05f, 0.13f, high, high + 0.12f).Cone(6, 0.13f, 0.09f, high + 0.12f, high + 0.22f);
        }
    }

    /// <summary>Adds the clock tower, with a bell in an open porch. Both hands point to six.</summary>
    /// <returns>Movements that rotate the hands to twelve.</returns>
    public static (Moving Small, Moving Big) ClockTower(this Scenery scenery, Vector3 at)
    {
        var palette = scenery.Palette;
        Color white = new(0.98f, 0.95f, 0.90f), shade = new(0.86f, 0.80f, 0.84f), ink = new(0.36f, 0.26f, 0.42f);
        var chance = Scenery.ChanceOf("Tower", at);
        var card = new Card { Fineness = 0.6f };
        foreach (var side in (float[])[-1f, 1f])
        {
            card.Paint(white).Box(new Vector3(side * 1.1f, 0f, 0f), new Vector3(side * 4f, 2.3f, 1.6f)).Paint(shade)
                .Box(new Vector3(side * 1.1f, 2.3f, -0.1f), new Vector3(side * 4.1f, 2.46f, 1.6f));
            // A closed arch in the tower, with climbing roses.
            card.At(side * 2.6f, 0.9f, -0.02f).Paint(ink).Cutout(0f, new(-0.42f, -0.9f), new(-0.42f, 0.4f), new(-0.25f, 0.74f),
                new(0f, 0.86f), new(0.25f, 0.74f), new(0.42f, 0.4f), new(0.42f, -0.9f)).At(0f, 0f, 0f);
            for (var i = 0; i < 22; i++)
            {
                float up = chance.Range(0f, 1f), aside = 3.9f - up * up * 1.5f + chance.Range(-0.3f, 0.3f);
                card.Ball(new Vector3(side * aside, 0.15f + up * 2.2f, -0.12f), chance.Range(0.12f, 0.24f),
                    i % 3 == 0 ? Rose : Color.Lerp(palette.Leaves, palette.Ground, chance.Value * 0.4f));
            }
        }

        card.Paint(white).Box(new Vector3(-1.7f, 2.3f, 0.2f), new Vector3(1.7f, 6f, 1.6f)).Paint(shade)
            .Box(new Vector3(-1.85f, 3.5f, 0.05f), new Vector3(1.85f, 3.62f, 1.6f))
            .Box(new Vector3(-1.9f, 5.9f, 0f), new Vector3(1.9f, 6.06f, 1.7f))
            .Box(new Vector3(-1.1f, 0f, 1.5f), new Vector3(1.1f, 2.3f, 1.6f)).Paint(palette.Cloth);
        card.Side(new(-2.1f, 6.06f, -0.1f), new(0f, 7.9f, 0.8f), new(2.1f, 6.06f, -0.1f))
            .Side(new(-2.1f, 6.06f, 1.8f), new(0f, 7.9f, 0.8f), new(-2.1f, 6.06f, -0.1f))
            .Side(new(2.1f, 6.06f, -0.1f), new(0f, 7.9f, 0.8f), new(2.1f, 6.06f, 1.8f))
            .Ball(new Vector3(0f, 7.95f, 0.8f), 0.2f, palette.Gold);

        card.At(0f, 4.78f, 0.14f).Paint(palette.Gold).Cutout(0.08f, RoundCards.Disc(24, 1.14f)).At(0f, 4.78f, 0.08f)
            .Paint(BandFlowers.Cream).Cutout(0.04f, RoundCards.Disc(24, 0.98f)).Paint(ink);
        for (var hour = 0; hour < 12; hour++)
        {
            var end = hour % 3 == 0 ? 0.92f : 0.85f;
            card.At(new Vector3(0f, 4.78f, 0.06f), Quaternion.Euler(0f, 0f, hour * 30f))
                .Cutout(0f, new(-0.04f, 0.74f), new(-0.04f, end), new(0.04f, end), new(0.04f, 0.74f));
        }

        var tower = scenery.Place("Tower", card.At(0f, 0f, 0f), at);
        foreach (var side in (float[])[-1f, 1f])
        {
            var wing = new SceneObject(side < 0f ? "Left wing"
                : "Right wing") { Transform = { Position = at + Vector3.Right * (side * 2.55f) } };
            wing.Transform.SetParent(tower.Transform);
            scenery.Solid(wing, new Vector3(-1.45f, 0f, 0f), new Vector3(1.45f, 2.6f, 2f));
        }

        return (Hand("small", 0.04f, new(-0.08f, -0.5f), new(-0.06f, 0.1f), new(0.06f, 0.1f), new(0.08f, -0.5f), new(0f, -0.62f)),
            Hand("big", 0.02f, new(-0.03f, -0.82f), new(-0.03f, 0.1f), new(0.03f, 0.1f), new(0.03f, -0.82f)));

        Moving Hand(string name, float before, params Vector2[] outline) => new(scenery.Place($"Tower's {name} hand",
            new Card { Fineness = 0.6f }.Paint(ink).Cutout(0f, outline), at + new Vector3(0f, 4.78f, before)), default,
            new Vector3(0f, 0f, -179.9f), 2.4f);
    }

    public static void Cypress(this Scenery scenery, Vector3 at, float size)
    {
        var chance = Scenery.ChanceOf("Cypress", at);
        var leaves = Color.Lerp(scenery.Palette.Leaves, new Color(0.26f, 0.26f, 0.42f), chance.Range(0.15f, 0.45f));
        var card = new Card { Fineness = 0.6f }.Paint(scenery.Palette.Wood).Cone(6, 0.16f, 0.12f, 0f, 0.5f);
        card.Ball(new Vector3(0f, 0.3f + 1.5f * size, 0f), 0.62f * size, leaves, flat: 2.4f);
        var tree = scenery.Place("Cypress", card, at, chance.Range(0f, 60f));
        scenery.Solid(tree, new Vector3(-0.4f, 0f, -0.4f), new Vector3(0.4f, 2f, 0.4f));
        scenery.Light.Shade(at, 0.9f * size);
        scenery.Light.Tall(at, 3.2f * size, 0.62f * size, trunk: 1f);
    }

    /// <summary>Adds lines in the gravel around a flower bed, as drawn with a rake.</summary>
    public static void Raked(this Scenery scenery, Vector3 low, Vector3 high, int lines)
    {
        const float apart = 0.26f, wide = 0.05f;
        var card = new Card { Fineness = 0.8f }.Paint(Color.Lerp(scenery.Palette.Ground, scenery.Palette.Wood, 0.3f));
        for (var line = 1; line <= lines; line++)
        {
            // Each raked line is a rectangle around the flower bed, with bevelled corners.
            float out_ = line * apart, cut = 0.3f + out_ * 0.6f;
            Vector3 a = low - new Vector3(out_, 0f, out_), b = high + new Vector3(out_, 0f, out_);
            Vector3[] way = [new(a.x + cut, 0f, a.z), new(a.x, 0f, a.z + cut), new(a.x, 0f, b.z - cut), new(a.x + cut, 0f, b.z),
                new(b.x - cut, 0f, b.z), new(b.x, 0f, b.z - cut), new(b.x, 0f, a.z + cut), new(b.x - cut, 0f, a.z)];
            for (var i = 0; i < way.Length; i++)
            {
                Vector3 from = way[i], to = way[(i + 1) % way.Length], ahead = (to - from).Normalized,
                    aside = new Vector3(ahead.z, 0f, -ahead.x) * wide, up = Vector3.Up * 0.008f;
                card.Side(from - aside + up, to - aside + up, to + aside + up, from + aside + up);
            }
        }

        scenery.Place("Raked", card, default);
    }

    /// <summary>Adds branches with roses in the upper corners of the screen.</summary>
    public static void RoseBranches(this Scenery scenery)
    {
        Color dark = new(0.20f, 0.16f, 0.30f), light = new(0.30f, 0.28f, 0.40f);
        scenery.Corners((card, side, chance) =>
        {
            card.Twig(chance, new Vector2(side * 0.3f, 0f), new Vector2(-side * 2.9f, -0.15f), 0.62f, dark, light);
            card.Twig(chance, new Vector2(side * 0.1f, 0.4f), new Vector2(-side * 0.25f, -2.5f), 0.6f, dark, light);
            foreach (var (x, y, size) in ((float, float, float)[])[(0.5f, -0.6f, 0.42f), (1.7f, -0.4f, 0.3f), (0.35f, -1.8f, 0.32f)])
                for (var ring = 0; ring < 3; ring++)
                    for (var petal = 0; petal < 6; petal++)
                        card.Paint(Color.Lerp(Rose, dark, 0.5f - ring * 0.2f)).Leaf(new Vector3(-side * x, y, -0.4f - ring * 0.05f),
                            petal * 60f + ring * 25f, size * (1f - ring * 0.28f), 0.42f);
        });
    }

    /// <summary>Adds a clock hand that lies on the ground and points towards the camera. The returned movement rotates it.</summary>
    public static Moving ClockHand(this Scenery scenery, string name, Vector3 middle, float length, float width)
    {
        var card = new Card { Fineness = 0.5f }.Paint(scenery.Palette.Wood)
            .Box(new Vector3(-width / 2f, 0f, -length + 0.5f), new Vector3(width / 2f, 0.05f, 0.4f));
        card.Paint(scenery.Palette.Gold)
            .Side(new(-width * 1.4f, 0.055f, -length + 0.55f), new(width * 1.4f, 0.055f, -length + 0.55f), new(0f, 0.055f, -length))
            .Cone(12, width * 1.1f, width, 0f, 0.09f);
        return new Moving(scenery.Place(name, card, middle), default, new Vector3(0f, 179.9f, 0f), 2.4f);
    }

    /// <summary>
    /// Makes a musical flower attract the hero: it thumps and leans towards him until he has played it. The flower starts when the variable
    /// <paramref name="waitsFor"/> is set.
    /// </summary>
    public static void Beckons(this SceneObject flower, string voice, Variable played, Variable waitsFor)
    {
        var foot = new SceneObject($"Foot of the {flower.Name.ToLowerInvariant()}");
        foot.Transform.Position = flower.Transform.Position;
        flower.Transform.SetParent(foot.Transform);
        var beckons = foot.Add<Beckoning>();
        beckons.played = played;
        beckons.waitsFor = waitsFor;
        beckons.voice = foot.Noise(voice);
    }
}
