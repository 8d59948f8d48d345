/*
 * Stacks six-sided rings along the bones of TentacleRig, so that the stem bends with them. Fold
 * joins the rings into a stem, adds the suckers, lets Bud add the head and its leaves, and then
 * makes the mesh. PaperSkin keeps the chosen bones and colour from call to call, so each step sets
 * its own first.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Builds the tentacle's mesh: pleated like a paper lantern, so that it can bend anywhere, with a bright bud between dark leaves.
/// </summary>
internal static class TentacleBody
{
    private static readonly Color Deep = new(0.11f, 0.24f, 0.31f), Light = new(0.17f, 0.36f, 0.41f), Pale = new(0.55f, 0.66f, 0.62f);

    public static Mesh Fold(Puppet puppet)
    {
        var skin = new PaperSkin(puppet);
        var rings = new Corner[TentacleRig.Pieces * 2 + 1][];
        for (var i = 0; i < rings.Length; i++)
        {
            // Ring i lies i / 2 pieces above the ground, except the lowest, which starts 0.25
            // below it. Ring 5 gives piece 2 and sits on Stem3, half a piece up; ring 6 gives
            // piece 3 and is shared by Stem3 and Stem4, at their joint.
            var piece = i / 2;
            // The rings of the stem are narrow where two pieces meet and wide between them, each rotated slightly further than the previous
            // one.
            var width = Width(i * 0.5f / TentacleRig.Pieces) * (i % 2 == 0 ? 0.84f : 1.08f);
            if (i == 0) skin.On("Stem1");
            else if (i == rings.Length - 1) skin.On($"Stem{piece}", "Head");
            else if (i % 2 == 0) skin.On($"Stem{piece}", $"Stem{piece + 1}");
            else skin.On($"Stem{piece + 1}");
            var up = i == 0 ? -0.25f : i % 2 == 0 ? TentacleRig.Piece : TentacleRig.Piece * 0.5f;
            rings[i] = skin.Ring(6, up, width, width, i * 0.22f);
        }

        for (var i = 0; i + 1 < rings.Length; i++)
        {
            // Two strips make up one piece, so the colour changes at the joints only.
            skin.Card = i % 4 < 2 ? Deep : Light;
            skin.Wrap(rings[i], rings[i + 1]);
        }

        // Adds pale suckers on the side that hits the ground.
        skin.Card = Pale;
        for (var i = 2; i < TentacleRig.Pieces; i++)
        {
            var width = Width((i + 0.5f) / TentacleRig.Pieces);
            // Half the height of a sucker. The largest is about 0.29 tall and so fits on its piece
            // of 0.33, which lets it hang on a single bone.
            var size = width * 0.42f;
            skin.On($"Stem{i + 1}");
            foreach (var side in (float[])[-1f, 1f])
            {
                float x = side * width * 0.42f, y = TentacleRig.Piece * 0.5f, z = width * 1.04f;
                skin.Panel(0.03f, skin.At(x, y - size, z), skin.At(x - size * 0.8f, y, z), skin.At(x, y + size, z),
                    skin.At(x + size * 0.8f, y, z));
            }
        }

        Bud(skin);
        return skin.Fold("Tentacle");
    }

    /// <summary>
    /// Falls from 0.42 at the ground to 0.12 at the head. A negative input would give NaN, because
    /// the exponent is a fraction.
    /// </summary>
    private static float Width(float at) => 0.42f - 0.30f * MathF.Pow(at, 0.85f);

    private static void Bud(PaperSkin skin)
    {
        skin.Card = FoePaper.Mark;
        skin.On("Head");
        Corner[] low = skin.Ring(6, -0.02f, 0.10f, 0.10f), full = skin.Ring(6, 0.17f, 0.20f, 0.20f, 0.5f),
            high = skin.Ring(6, 0.33f, 0.12f, 0.12f);
        skin.Wrap(low, full, high).Close(high, skin.At(0f, 0.50f, 0f)).Close(low, skin.At(0f, -0.06f, 0f));
        for (var i = 0; i < 4; i++)
        {
            // TentacleRig uses the same angles to place the leaf bones and to tilt them open, so a
            // change here must be made there too.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 4f);
            skin.Card = i % 2 == 0 ? Deep : Light;
            skin.On($"Leaf{i + 1}");
            Corner Cut(float across, float up, float out_) => skin.At(cos * across + sin * out_, up, -sin * across + cos * out_);
            skin.Band(0.02f, [Cut(-0.07f, -0.04f, -0.02f), Cut(0f, -0.05f, 0.02f), Cut(0.07f, -0.04f, -0.02f)],
                [Cut(-0.13f, 0.15f, 0.08f), Cut(0f, 0.15f, 0.14f), Cut(0.13f, 0.15f, 0.08f)],
                [Cut(-0.012f, 0.40f, 0.05f), Cut(0f, 0.41f, 0.06f), Cut(0.012f, 0.40f, 0.05f)]);
        }
    }
}
