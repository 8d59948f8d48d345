using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Flowers that are instruments, a tower with a bell, and a clock that lies in the grass.</summary>
internal static class ClockParts
{
    private static readonly Color Stem = new(0.32f, 0.56f, 0.30f), Cream = new(0.99f, 0.95f, 0.84f);

    /// <summary>A blossom like a drum on its side.</summary>
    public static SceneObject DrumFlower(this Scenery scenery, Vector3 at, Color color)
    {
        var card = Leaves(new Card { Fineness = 0.5f }, 1.3f);
        card.At(new Vector3(0f, 1.9f, 0f), Quaternion.Euler(-62f, 0f, 0f)).Paint(color).Cone(14, 0.72f, 0.82f, -0.35f, 0.3f).Paint(Cream)
            .Cone(14, 0.74f, 0.74f, 0.3f, 0.36f);
        for (var petal = 0; petal < 10; petal++)
            card.At(new Vector3(0f, 1.9f, 0f), Quaternion.Euler(-62f, 0f, 0f) * Quaternion.Euler(0f, petal * 36f, 0f))
                .Paint(Color.Lerp(color, Color.White, petal % 2 * 0.3f))
                .Side(new(-0.22f, 0.25f, 0.74f), new(0f, 0.12f, 1.25f), new(0.22f, 0.25f, 0.74f));
        return Flower(scenery, "Drum flower", card, at);
    }

    /// <summary>A blossom like a horn that bows to whoever comes.</summary>
    public static SceneObject HornFlower(this Scenery scenery, Vector3 at, Color color)
    {
        var card = Leaves(new Card { Fineness = 0.5f }, 1.6f);
        card.At(new Vector3(0f, 1.55f, 0f), Quaternion.Euler(-48f, 0f, 0f)).Paint(Color.Lerp(color, Color.White, 0.25f))
            .Cone(10, 0.12f, 0.26f, 0f, 0.6f).Paint(color).Cone(10, 0.26f, 0.95f, 0.6f, 1.15f, 0f, 0.16f).Paint(Cream)
            .Cone(10, 0.3f, 0.2f, 1.15f, 1.17f);
        return Flower(scenery, "Horn flower", card, at);
    }

    /// <summary>Tulips around a bed, still in the soil.</summary>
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
            card.At(x + chance.Range(-0.08f, 0.08f), 0f, z + chance.Range(-0.08f, 0.08f), chance.Range(0f, 90f)).Paint(Stem)
                .Cone(4, 0.03f, 0.03f, 0f, high).Paint(Color.Lerp(color, Color.White, chance.Range(0f, 0.35f)))
                .Cone(6, 0.05f, 0.13f, high, high + 0.12f).Cone(6, 0.13f, 0.09f, high + 0.12f, high + 0.22f);
        }
    }

    /// <summary>Narrow and white, with an open porch in which a bell hangs.</summary>
    public static void ClockTower(this Scenery scenery, Vector3 at)
    {
        var palette = scenery.Palette;
        Color white = new(0.97f, 0.95f, 0.90f), shade = new(0.80f, 0.80f, 0.84f);
        var card = new Card { Fineness = 0.6f };
        foreach (var side in (float[])[-1f, 1f])
            card.Paint(white).Box(new Vector3(side * 1.1f, 0f, 0f), new Vector3(side * 4f, 2.6f, 2f)).Paint(shade)
                .Box(new Vector3(side * 1.1f, 2.6f, -0.1f), new Vector3(side * 4.1f, 2.76f, 2f));
        card.Paint(white).Box(new Vector3(-1.7f, 2.6f, 0.2f), new Vector3(1.7f, 6.4f, 2f)).Paint(palette.Cloth);
        card.Side(new(-2f, 6.4f, 0f), new(0f, 8.2f, 1f), new(2f, 6.4f, 0f)).Side(new(-2f, 6.4f, 2f), new(0f, 8.2f, 1f), new(-2f, 6.4f, 0f))
            .Side(new(2f, 6.4f, 0f), new(0f, 8.2f, 1f), new(2f, 6.4f, 2f));
        card.Paint(shade).Box(new Vector3(-1.1f, 0f, 1.9f), new Vector3(1.1f, 2.6f, 2f));
        card.At(new Vector3(0f, 5f, 0.16f), Quaternion.Euler(-90f, 0f, 0f)).Paint(palette.Gold).Cone(16, 1f, 0.96f, 0f, 0.08f).Paint(Cream)
            .Cone(16, 0.84f, 0.84f, 0.08f, 0.12f);
        var tower = scenery.Place("Tower", card, at);
        foreach (var side in (float[])[-1f, 1f])
        {
            var wing = new SceneObject(side < 0f ? "Left wing"
                : "Right wing") { Transform = { Position = at + Vector3.Right * (side * 2.55f) } };
            wing.Transform.SetParent(tower.Transform);
            scenery.Solid(wing, new Vector3(-1.45f, 0f, 0f), new Vector3(1.45f, 2.6f, 2f));
        }
    }

    /// <summary>A hand as long as a man, flat on the ground, which points at the viewer.</summary>
    public static Moving ClockHand(this Scenery scenery, string name, Vector3 middle, float length, float width)
    {
        var card = new Card { Fineness = 0.5f }.Paint(scenery.Palette.Wood)
            .Box(new Vector3(-width / 2f, 0f, -length + 0.5f), new Vector3(width / 2f, 0.05f, 0.4f));
        card.Paint(scenery.Palette.Gold)
            .Side(new(-width * 1.4f, 0.055f, -length + 0.55f), new(width * 1.4f, 0.055f, -length + 0.55f), new(0f, 0.055f, -length))
            .Cone(12, width * 1.1f, width, 0f, 0.09f);
        return new Moving(scenery.Place(name, card, middle), default, new Vector3(0f, 179.9f, 0f), 2.4f);
    }

    private static Card Leaves(Card card, float height)
    {
        card.Paint(Stem).Cone(7, 0.14f, 0.1f, 0f, height + 0.4f);
        foreach (var (degrees, low) in ((float, float)[])[(70f, 0.3f), (250f, 0.5f), (160f, 0.15f)])
            card.At(0f, low, 0f, degrees).Side(new(-0.16f, 0f, 0.1f), new(0f, 0.5f, 0.9f), new(0.16f, 0f, 0.1f))
                .Side(new(0.16f, 0f, 0.1f), new(0f, 0.5f, 0.9f), new(-0.16f, 0f, 0.1f));
        return card.At(0f, 0f, 0f);
    }

    private static SceneObject Flower(Scenery scenery, string name, Card card, Vector3 at)
    {
        var flower = scenery.Place(name, card, at);
        var nods = flower.Add<Swaying>();
        (nods.degrees, nods.seconds, nods.phase) = (new Vector3(4f, 0f, 3f), 1.44f, at.x * 0.1f);
        scenery.Light.Shade(at, 1.1f);
        return flower;
    }
}
