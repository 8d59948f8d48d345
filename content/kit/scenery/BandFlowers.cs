using Engine;

namespace Vimbrel.Content;

/// <summary>Adds flowers that look like musical instruments. They grow in a garden, and appear in the town when it celebrates.</summary>
internal static class BandFlowers
{
    internal static readonly Color Stem = new(0.32f, 0.56f, 0.30f), Cream = new(0.99f, 0.95f, 0.84f);

    /// <summary>Adds a flower whose blossom looks like a drum on its side.</summary>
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

    /// <summary>Adds a flower whose blossom looks like a horn and leans towards the camera.</summary>
    public static SceneObject HornFlower(this Scenery scenery, Vector3 at, Color color)
    {
        var card = Leaves(new Card { Fineness = 0.5f }, 1.6f);
        card.At(new Vector3(0f, 1.55f, 0f), Quaternion.Euler(-48f, 0f, 0f)).Paint(Color.Lerp(color, Color.White, 0.25f))
            .Cone(10, 0.12f, 0.26f, 0f, 0.6f).Paint(color).Cone(10, 0.26f, 0.95f, 0.6f, 1.15f, 0f, 0.16f).Paint(Cream)
            .Cone(10, 0.3f, 0.2f, 1.15f, 1.17f);
        return Flower(scenery, "Horn flower", card, at);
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
        nods.degrees = new Vector3(4f, 0f, 3f);
        nods.seconds = 1.44f;
        nods.phase = at.x * 0.1f;
        scenery.Light.Shade(at, 1.1f);
        scenery.Light.Tall(at, 2.4f, 0.9f);
        // The leaves block the area behind the blossom, which would hide the hero there.
        var leaves = scenery.Place($"Leaves of the {name.ToLowerInvariant()}", Leaves(Leaves(new Card { Fineness = 0.5f }, 0.2f), 0.2f), at
            + Vector3.Forward * 0.9f, 30f);
        scenery.Solid(leaves, new Vector3(-0.9f, 0f, -0.5f), new Vector3(0.9f, 1f, 0.7f));
        var stem = new SceneObject($"Stem of the {name.ToLowerInvariant()}") { Transform = { Position = at } };
        scenery.Solid(stem, new Vector3(-0.2f, 0f, -0.2f), new Vector3(0.2f, 1f, 0.2f));
        return flower;
    }
}
