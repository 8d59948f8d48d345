using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Adds decorations to the upper edge of the view, such as leaves, roots or threads, which make a room look deeper. Create the room's
/// camera first.
/// </summary>
public static class Wings
{
    /// <summary>Distance in metres from the camera to the decorations. No other object is closer to the camera.</summary>
    internal const float Depth = 4f;

    /// <summary>
    /// Adds a decoration to each upper corner of the view. The function draws the card from the corner, parallel to the screen.
    /// </summary>
    public static void Corners(this Scenery scenery, Action<Card, float, RandomSource> cut)
    {
        foreach (var side in (float[])[-1f, 1f]) scenery.Wing(side, cut);
    }

    /// <summary>Adds a decoration to the upper edge of the view: left (-1), centre (0) or right (1).</summary>
    public static void Wing(this Scenery scenery, float side, Action<Card, float, RandomSource> cut)
    {
        var eye = Lenses.Eye(scenery);
        var wing = new SceneObject("Wing").Add<Wing>();
        wing.Transform.SetParent(eye.Transform, keepWorldPlacement: false);
        (wing.eye, wing.side) = (eye, side);
        var card = new Card();
        cut(card, side, Scenery.ChanceOf("Wing", new Vector3(side, 0f, 0f)));
        var sways = scenery.Place("Border", card.At(0f, 0f, 0f), default, 0f, wing.Transform).Add<Swaying>();
        sways.degrees = new Vector3(0f, 0f, side == 0f ? 0f : 0.7f);
        sways.seconds = 7f;
        sways.phase = side * 0.2f;
    }

    /// <summary>Adds a twig full of leaves, which leads from the corner into the view.</summary>
    /// <param name="leaf">Length of a leaf.</param>
    /// <param name="dark">Colour of the leaves in the back.</param>
    /// <param name="light">Colour of the leaves in the front.</param>
    public static void Twig(this Card card, RandomSource chance, Vector2 from, Vector2 to, float leaf, Color dark, Color light)
    {
        var way = to - from;
        var degrees = MathF.Atan2(way.y, way.x) * 180f / MathF.PI;
        var count = (int)(way.Length / leaf * 3.4f);
        for (var layer = 0; layer < 2; layer++)
            for (var i = 0; i <= count; i++)
            {
                var at = from + way * ((i + chance.Range(-0.3f, 0.3f)) / count);
                card.Paint(Color.Lerp(layer == 0 ? dark : light, dark, chance.Value * 0.5f))
                    .Leaf(new Vector3(at.x, at.y, -0.1f * layer - 0.002f * i), degrees + (i % 2 == 0 ? 1f : -1f) * chance.Range(20f, 75f),
                        leaf * chance.Range(0.75f, 1.2f) * (layer == 0 ? 1.25f : 0.9f));
            }
    }

    /// <summary>Adds a leaf. Its direction is in degrees, anticlockwise from the right.</summary>
    public static Card Leaf(this Card card, Vector3 at, float degrees, float length, float slim = 0.26f) =>
        card.At(at, Quaternion.Euler(0f, 0f, degrees)).Cutout(0.03f, new(0f, 0f), new(length * 0.3f, length * slim),
            new(length * 0.65f, length * slim * 0.85f), new(length, 0f), new(length * 0.65f, -length * slim * 0.85f),
            new(length * 0.3f, -length * slim));
}
