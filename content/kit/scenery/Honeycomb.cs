using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds objects of honeycomb paper: pleated balls for tree crowns, fruit and bushes, and the strings from which objects hang.
/// </summary>
public static class Honeycomb
{
    /// <summary>Adds a pleated ball. Larger balls have more pleats, so that they look round.</summary>
    public static Card Ball(this Card card, Vector3 middle, float radius, Color color, Color? shade = null, float flat = 1f)
    {
        var (strips, rings) = radius switch
        {
            > 2f => (36, 10),
            > 0.6f => (20, 6),
            > 0.2f => (12, 5),
            _ => (8, 4),
        };
        card.At(middle.x, middle.y, middle.z);
        Vector3 Corner(int ring, int strip)
        {
            float up = ring * MathF.PI / rings, around = -(strip + ring * 0.5f) * MathF.Tau / strips;
            var away = MathF.Sin(up) * radius * (strip % 2 == 0 ? 1f : 0.92f);
            return new Vector3(MathF.Cos(around) * away, -MathF.Cos(up) * radius * flat, MathF.Sin(around) * away);
        }

        for (var ring = 0; ring < rings; ring++)
        {
            card.Paint(Color.Lerp(shade ?? Color.Lerp(color, Color.Black, 0.3f), color, (ring + 0.5f) / rings));
            for (var strip = 0; strip < strips; strip++)
            {
                Vector3 a = Corner(ring, strip), b = Corner(ring, strip + 1), c = Corner(ring + 1, strip + 1), d = Corner(ring + 1, strip);
                if (ring == 0) card.Side(a, c, d);
                else if (ring == rings - 1) card.Side(a, b, d);
                else card.Side(a, b, c, d);
            }
        }

        return card.At(0f, 0f, 0f);
    }

    /// <summary>Adds a string that leads upwards out of view.</summary>
    public static Card String(this Card card, Vector3 from, float length = 14f) =>
        card.Paint(new Color(0.97f, 0.92f, 0.80f)).Block(from.x, from.y, from.z, 0.026f, length, 0.026f);

    /// <summary>Adds a small tree with a ball as its crown, optionally with fruit.</summary>
    public static SceneObject HoneycombTree(this Scenery scenery, Vector3 at, float size, Color? crown = null, Color? fruit = null)
    {
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("HoneycombTree", at);
        var leaves = crown ?? Color.Lerp(palette.Leaves, palette.Ground, chance.Range(0.1f, 0.7f));
        var card = new Card { Fineness = 0.6f }.Paint(palette.Wood).Cone(6, 0.15f * size, 0.10f * size, 0f, 1f * size);
        card.Ball(new Vector3(0f, 1.7f * size, 0f), 0.95f * size, leaves);
        var turned = chance.Range(0f, 60f);
        if (fruit is { } ripe) card.Fruit(chance, new Vector3(0f, 1.7f * size, 0f), 0.95f * size, 8, 0.13f * size, ripe, turned);
        var tree = scenery.Place("Honeycomb tree", card, at, turned);
        scenery.Solid(tree, new Vector3(-0.2f * size, 0f, -0.2f * size), new Vector3(0.2f * size, 2f * size, 0.2f * size));
        scenery.Light.Shade(at, 1.1f * size);
        scenery.Light.Tall(at, 2.3f * size, 0.95f * size);
        return tree;
    }

    /// <summary>Adds fruit to the side of a crown that faces the camera.</summary>
    /// <param name="middle">Centre of the crown.</param>
    /// <param name="radius">Radius of the crown.</param>
    /// <param name="size">Radius of a fruit.</param>
    /// <param name="turned">Angle in degrees by which the tree will be rotated later.</param>
    public static Card Fruit(this Card card, RandomSource chance, Vector3 middle, float radius, int count, float size, Color color,
        float turned = 0f)
    {
        for (var i = 0; i < count; i++)
        {
            // Distributes the fruits evenly over a disc that faces the camera.
            float out_ = MathF.Sqrt((i + 0.5f) / count) * 0.84f, around = i * 2.4f + chance.Range(-0.3f, 0.3f);
            var seen = new Vector3(MathF.Cos(around) * out_, MathF.Sin(around) * out_, -MathF.Sqrt(1f - out_ * out_)) * (radius * 0.96f);
            card.Ball(middle + Quaternion.Euler(0f, -turned, 0f) * (Quaternion.Euler(20f, 0f, 0f) * seen), size, color);
        }

        return card;
    }

    public static SceneObject HoneycombBush(this Scenery scenery, Vector3 at, float size, Color? color = null)
    {
        var bush = scenery.Place("Honeycomb bush", Bush(scenery, at, size, color), at);
        scenery.Solid(bush, new Vector3(-0.6f * size, 0f, -0.35f * size), new Vector3(0.6f * size, 0.8f * size, 0.35f * size));
        scenery.Light.Shade(at, 0.9f * size, 0.6f);
        scenery.Light.Tall(at, 0.6f * size, 0.55f * size);
        return bush;
    }

    /// <summary>Adds bushes that close an exit through a hedge during fights.</summary>
    /// <param name="middle">Centre of the gap, which runs along x.</param>
    /// <param name="width">Width of the gap in metres.</param>
    /// <param name="size">Size of a bush.</param>
    public static void HedgeGap(this Scenery scenery, Vector3 middle, float width, float size, Color color)
    {
        var gap = new SceneObject("Gap in the hedge") { Transform = { Position = middle } };
        var bushes = new SceneObject("Bushes");
        bushes.Transform.SetParent(gap.Transform, keepWorldPlacement: false);
        var count = (int)MathF.Round(width / (2f * size));
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3(((i + 0.5f) / count - 0.5f) * width, 0f, 0f);
            scenery.Place("Bush", Bush(scenery, middle + at, size, color), at, 0f, bushes.Transform);
        }

        var hedge = gap.Add<HedgeGap>();
        (hedge.bushes, hedge.height) = (bushes.Transform, 1.1f * size);
        hedge.rail = Barriers.Shut(gap, new Vector3(0f, 1f, 0f), new Vector3(width, 2f, 0.3f));
    }

    private static Card Bush(Scenery scenery, Vector3 at, float size, Color? color)
    {
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("HoneycombBush", at);
        var card = new Card { Fineness = 0.6f };
        for (var i = 0; i < 3; i++)
        {
            var radius = size * chance.Range(0.28f, 0.46f);
            card.Ball(new Vector3((i - 1) * 0.42f * size, radius * 0.8f, chance.Range(-0.2f, 0.2f) * size), radius, color
                ?? Color.Lerp(palette.Leaves, palette.Ground, chance.Value * 0.6f));
        }

        return card;
    }

    /// <summary>Adds an apple with a leaf, but without a string.</summary>
    public static SceneObject Apple(this Scenery scenery, string name, Vector3 at, float radius = 0.26f, Transform? under = null)
    {
        var red = scenery.Palette.Cloth;
        var card = new Card { Fineness = 0.6f }.Ball(default, radius, red, Color.Lerp(red, Color.Black, 0.35f), 0.92f);
        card.Paint(scenery.Palette.Wood).Block(0f, radius * 0.8f, 0f, 0.05f, 0.14f, 0.05f).Paint(scenery.Palette.Leaves)
            .At(0.1f, radius + 0.05f, 0f).Side(new(0f, 0f, 0f), new(0.08f, 0.09f, 0.03f), new(0.2f, 0.03f, 0f), new(0.08f, -0.03f, -0.03f));
        return scenery.Place(name, card, at, 0f, under);
    }
}
