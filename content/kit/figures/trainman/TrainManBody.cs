/*
 * Assembles the wind-up man from pleats, rings, discs and boxes, each tied to bones of his puppet.
 * Make passes one PaperSkin through the helpers and folds the result into a mesh at the end. The
 * skin remembers the bone and colour chosen last, so helpers change them for whatever follows. Box
 * uses the colour its caller has set, whereas Disc takes one as an argument.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds the wind-up man's mesh: a flat hat with a red band, two dials as eyes, and a pleated body.</summary>
internal static class TrainManBody
{
    private const int Sides = 14;

    private static readonly Color Paper = new(0.97f, 0.90f, 0.76f), Shade = new(0.86f, 0.70f, 0.44f), Brass = new(0.90f, 0.66f, 0.26f),
        Felt = new(0.30f, 0.33f, 0.40f), Signal = new(0.86f, 0.20f, 0.15f);
    private static readonly Color Dial = new(1f, 0.98f, 0.88f), Ink = new(0.20f, 0.26f, 0.40f);

    public static Mesh Make(Puppet puppet)
    {
        var skin = new PaperSkin(puppet);
        Body(skin);
        Head(skin);
        Hat(skin);
        foreach (var (side, out_) in ((string, float)[])[("Left", -1f), ("Right", 1f)])
        {
            skin.Card = Brass;
            Box(skin, side + "Foot", new Vector3(0f, 0.1f, 0.06f), new Vector3(0.2f, 0.1f, 0.36f));
            Box(skin, side + "Arm", new Vector3(0.08f * out_, -0.42f, 0f), new Vector3(0.07f, 0.42f, 0.07f));
            skin.Card = Signal;
            // The hand reaches from -0.77 to -1.07 and the arm down to -0.84, so they overlap by
            // 0.07 and no gap shows between them.
            Box(skin, side + "Arm", new Vector3(0.08f * out_, -0.92f, 0f), new Vector3(0.15f, 0.15f, 0.15f));
        }

        skin.Card = Brass;
        Box(skin, "Key", new Vector3(0f, 0f, -0.12f), new Vector3(0.05f, 0.05f, 0.16f));
        // The shaft ends at -0.28 and the handle starts at -0.27, so the two overlap slightly.
        Box(skin, "Key", new Vector3(0f, 0f, -0.30f), new Vector3(0.24f, 0.14f, 0.03f));
        return skin.Fold("Wind-up man");
    }

    private static void Body(PaperSkin skin)
    {
        var below = skin.On("Hips").Ring(Sides, 0f, 0.5f, 0.5f);
        for (var i = 1; i <= TrainManRig.Pleats; i++)
        {
            // The first pleat rests on the hips, and each later one on the bone of the pleat below
            // it.
            string lower = i == 1 ? "Hips" : $"Pleat{i - 1}", upper = $"Pleat{i}";
            // Each crease is halfway between two bones and is pushed outwards when the bones move towards each other.
            var crease = skin.On(lower, upper).Ring(Sides, 0f, 0.76f, 0.76f);
            // The crease was made level with the lower bone, so it still has to rise by half the
            // distance between the bones: 0.1 if they are 0.2 apart. Only the position changes;
            // the corners stay tied to both bones.
            var half = (skin.On(upper).At(0f, 0f, 0f).At - skin.On(lower).At(0f, 0f, 0f).At) * 0.5f;
            crease = Array.ConvertAll(crease, corner => corner with { At = corner.At + half });
            // The bone must be chosen again, because measuring the distance left the skin on the
            // lower one.
            var above = skin.On(upper).Ring(Sides, 0f, 0.5f, 0.5f);
            // The lower half of a pleat widens from 0.5 to 0.76 and faces downwards, so it gets
            // the darker colour.
            skin.Card = Shade;
            skin.Wrap(below, crease);
            skin.Card = Paper;
            skin.Wrap(crease, above);
            // The next pleat starts from this very ring, which keeps the body closed between
            // pleats.
            below = above;
        }
    }

    private static void Head(PaperSkin skin)
    {
        skin.Card = Paper;
        Corner[] neck = skin.On("Head").Ring(Sides, 0f, 0.68f, 0.68f), crown = skin.On("Crown").Ring(Sides, 0f, 0.78f, 0.78f);
        skin.Wrap(neck, crown).Close(neck, skin.On("Head").At(0f, -0.02f, 0f));
        foreach (var side in (float[])[-1f, 1f])
        {
            // The dials and needles hang on the Crown bone alone, so they keep their shape when
            // the wall between Head and Crown is squeezed. Brass, dial and needles lie 0.03 in
            // front of one another.
            var eye = new Vector3(0.31f * side, -0.42f, 0.74f);
            Disc(skin, eye, 0.27f, Brass);
            Disc(skin, eye + Vector3.Forward * 0.03f, 0.215f, Dial);
            // Adds two needles to each dial, which show the man's mood.
            skin.Card = Ink;
            foreach (var degrees in (float[])[150f * side, 40f * side])
            {
                // Multiplying by side again undoes the mirroring, so both eyes get the same pair:
                // for the left eye, -150 * -1 = 150 gives the long needle and -40 * -1 = 40 the
                // short one. Both are shorter than the dial's radius of 0.215.
                var way = Quaternion.AngleAxis(degrees, Vector3.Forward) * Vector3.Up * (degrees * side > 100f ? 0.18f : 0.12f);
                var aside = Vector3.Cross(way, Vector3.Forward).Normalized * 0.03f;
                Vector3 root = eye + Vector3.Forward * 0.06f;
                skin.Panel(0.01f, At(root - aside), At(root + way), At(root + aside));
            }
        }

        Corner At(Vector3 place) => skin.On("Crown").At(place.x, place.y, place.z);
    }

    private static void Hat(PaperSkin skin)
    {
        skin.On("Hat");
        Corner[] Ring(float up, float radius) => skin.Ring(26, up, radius, radius);
        (float Up, float Radius, Color Card)[] rims =
            [(-0.04f, 0.80f, Felt), (0.10f, 1.50f, Felt), (0.10f, 1.57f, Signal), (0.27f, 1.57f, Signal), (0.27f, 1.60f, Felt),
                (0.42f, 1.60f, Felt), (0.42f, 1.36f, Signal), (0.43f, 1.16f, Felt), (0.44f, 0.46f, Brass)];
        // Each row gives the colour of the strip that leads to the next row. Equal heights make a
        // flat strip and equal radii an upright one: the red band runs from 0.10 to 0.27 at radius
        // 1.57.
        for (var i = 0; i + 1 < rims.Length; i++)
        {
            skin.Card = rims[i].Card;
            skin.Join(Ring(rims[i].Up, rims[i].Radius), Ring(rims[i + 1].Up, rims[i + 1].Radius), skin.At(0f, 0.16f, 0f).At);
        }

        skin.Card = Brass;
        skin.Close(Ring(0.44f, 0.46f), skin.At(0f, 0.47f, 0f));
        // Adds a keyhole in the hat, which is upright when seen from the man's right.
        skin.Card = Ink;
        skin.Close(skin.Ring(12, 0.48f, 0.15f, 0.15f, right: -0.08f), skin.At(-0.08f, 0.485f, 0f));
        // The slot widens towards positive x, the man's right. Its height of 0.483 keeps it above
        // the brass, which peaks at 0.47, and between the rim and the middle of the round part.
        skin.Facet(skin.At(0f, 0f, 0f).At, skin.At(-0.06f, 0.483f, 0f), skin.At(0.28f, 0.483f, 0.13f), skin.At(0.28f, 0.483f, -0.13f));
    }

    private static void Disc(PaperSkin skin, Vector3 middle, float radius, Color card)
    {
        skin.Card = card;
        var rim = new Corner[16];
        for (var i = 0; i < rim.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / rim.Length);
            rim[i] = skin.On("Crown").At(middle.x + sin * radius, middle.y + cos * radius, middle.z);
        }

        skin.Panel(0.05f, rim);
    }

    /// <summary>
    /// Takes half the size along each axis, so 0.2 gives a width of 0.4. Both rows list their
    /// corners in the same order, so that Wrap joins each corner to the one straight above it.
    /// </summary>
    private static void Box(PaperSkin skin, string bone, Vector3 middle, Vector3 half)
    {
        skin.On(bone);
        Corner[] Row(float up) =>
        [
            skin.At(middle.x - half.x, middle.y + up, middle.z - half.z), skin.At(middle.x + half.x, middle.y + up, middle.z - half.z),
            skin.At(middle.x + half.x, middle.y + up, middle.z + half.z), skin.At(middle.x - half.x, middle.y + up, middle.z + half.z),
        ];
        Corner[] low = Row(-half.y), high = Row(half.y);
        skin.Wrap(low, high).Close(low, skin.At(middle.x, middle.y - half.y - 0.002f, middle.z))
            .Close(high, skin.At(middle.x, middle.y + half.y + 0.002f, middle.z));
    }
}
