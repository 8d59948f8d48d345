using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// What a paper theatre hangs before its stage, so that one looks into a room instead of onto a floor: leaves, roots or threads in the
/// picture's upper corners. Once the room has its eye.
/// </summary>
public static class Wings
{
    /// <summary>So far before the camera they hang: nothing is nearer.</summary>
    internal const float Depth = 4f;

    /// <summary>Hangs one into each upper corner; its card begins there and is cut in the picture's own plane.</summary>
    public static void Corners(this Scenery scenery, Action<Card, float, RandomSource> cut)
    {
        foreach (var side in (float[])[-1f, 1f]) scenery.Wing(side, cut);
    }

    /// <summary>Hangs one into the picture's upper edge: on its left (-1), in its middle (0) or on its right (1).</summary>
    public static void Wing(this Scenery scenery, float side, Action<Card, float, RandomSource> cut)
    {
        var eye = Lenses.Eye(scenery);
        var wing = new SceneObject("Wing").Add<Wing>();
        wing.Transform.SetParent(eye.Transform, keepWorldPlacement: false);
        (wing.eye, wing.side) = (eye, side);
        var card = new Card();
        cut(card, side, Scenery.ChanceOf("Wing", new Vector3(side, 0f, 0f)));
        var sways = scenery.Place("Border", card.At(0f, 0f, 0f), default, 0f, wing.Transform).Add<Swaying>();
        (sways.degrees, sways.seconds, sways.phase) = (new Vector3(0f, 0f, side == 0f ? 0f : 0.7f), 7f, side * 0.2f);
    }

    /// <summary>A twig full of leaves, from the corner into the picture.</summary>
    /// <param name="card">The wing.</param>
    /// <param name="chance">Makes no two leaves the same.</param>
    /// <param name="from">Where it begins.</param>
    /// <param name="to">Where it ends.</param>
    /// <param name="leaf">How long a leaf is.</param>
    /// <param name="dark">The colour of the leaves behind.</param>
    /// <param name="light">That of the ones in front.</param>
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

    /// <summary>One leaf that points so many degrees up from the right.</summary>
    public static Card Leaf(this Card card, Vector3 at, float degrees, float length, float slim = 0.26f) =>
        card.At(at, Quaternion.Euler(0f, 0f, degrees)).Cutout(0.03f, new(0f, 0f), new(length * 0.3f, length * slim),
            new(length * 0.65f, length * slim * 0.85f), new(length, 0f), new(length * 0.65f, -length * slim * 0.85f),
            new(length * 0.3f, -length * slim));
}
