using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds the lamp's mesh: a pleated paper body, a red hat, two wings and a face.</summary>
internal static class LampBody
{
    private const int Pleats = 4, Sides = 10;

    private static readonly Color Paper = new(0.98f, 0.80f, 0.44f), Fold = new(0.95f, 0.67f, 0.32f), Wing = new(0.86f, 0.80f, 0.66f),
        Hat = new(0.62f, 0.13f, 0.14f), Ink = new(0.06f, 0.05f, 0.10f);

    public static Mesh Make(Puppet puppet)
    {
        var skin = new PaperSkin(puppet) { Card = Paper };
        var rings = new Corner[Pleats * 2 + 1][];
        for (var i = 0; i < rings.Length; i++)
        {
            // Each ring of corners follows both ends of the body, and the nearer end more strongly. This keeps the pleats evenly spaced
            // when the body is stretched.
            var share = (float)i / (rings.Length - 1);
            var bulge = 0.118f + 0.036f * MathF.Sin(share * MathF.PI);
            var out_ = i % 2 == 0 ? bulge - 0.022f : bulge;
            rings[i] = skin.On("Foot", "Crown", share).Ring(Sides, 0.30f * share, out_, out_);
        }

        for (var i = 0; i + 1 < rings.Length; i++)
        {
            skin.Card = i % 2 == 0 ? Fold : Paper;
            skin.Wrap(rings[i], rings[i + 1]);
        }

        skin.Card = Hat;
        Corner[] rim = skin.On("Crown").Ring(Sides, 0f, 0.10f, 0.10f), top = skin.On("Crown").Ring(Sides, 0.05f, 0.05f, 0.05f),
            plate = skin.On("Foot").Ring(Sides, 0f, 0.09f, 0.09f);
        skin.Close(rim, skin.On("Crown").At(0f, -0.02f, 0f)).Wrap(rim, top).Close(top, skin.On("Crown").At(0f, 0.11f, 0f));
        skin.Close(plate, skin.On("Foot").At(0f, -0.03f, 0f));
        skin.Panel(0.012f, skin.On("Tassel1").At(-0.012f, 0f, 0f), skin.On("Tassel1").At(0.012f, 0f, 0f),
            skin.On("Tassel2").At(0.03f, -0.09f, 0f), skin.On("Tassel2").At(-0.03f, -0.09f, 0f));

        foreach (var side in (float[])[-1f, 1f])
        {
            skin.Card = Wing;
            skin.On(side < 0f ? "LeftWing" : "RightWing");
            skin.Band(0.012f,
                [skin.At(0f, 0f, 0.05f), skin.At(0f, 0.012f, 0f), skin.At(0f, 0f, -0.05f)],
                [skin.At(0.13f * side, 0.05f, 0.07f), skin.At(0.14f * side, 0.075f, -0.01f), skin.At(0.12f * side, 0.04f, -0.09f)],
                [skin.At(0.24f * side, 0.07f, 0.01f), skin.At(0.25f * side, 0.08f, -0.03f), skin.At(0.20f * side, 0.05f, -0.10f)]);
            skin.Card = Ink;
            skin.On("Body");
            skin.Panel(0.01f, skin.At(0.030f * side, 0.095f, 0.158f), skin.At(0.078f * side, 0.088f, 0.146f),
                skin.At(0.082f * side, 0.010f, 0.150f), skin.At(0.034f * side, 0.004f, 0.164f));
        }

        // The lower lip is attached to the bone "Mouth", so that the blend shape can find its vertices.
        skin.Panel(0.01f, skin.On("Body").At(-0.028f, -0.045f, 0.163f), skin.On("Body").At(0.028f, -0.045f, 0.163f),
            skin.On("Mouth").At(0.020f, -0.003f, 0.163f), skin.On("Mouth").At(-0.020f, -0.003f, 0.163f));
        var mesh = skin.Fold("Lamp");
        mesh.AddBlendShape(Move(mesh, puppet["Crown"], "Brow", new Vector3(0f, -0.03f, 0f)));
        mesh.AddBlendShape(Move(mesh, puppet["Mouth"], "Mouth", new Vector3(0f, -0.045f, 0f)));
        return mesh.CanBlink(0.03f, Eye(-1f), Eye(1f));

        static Bounds Eye(float side) => new(new Vector3(0.058f * side, 0.05f, 0.156f), new Vector3(0.06f, 0.1f, 0.03f));
    }

    private static BlendShape Move(Mesh mesh, int bone, string name, Vector3 way) =>
        new(name, Array.ConvertAll(mesh.BoneWeights, hold => hold.bone0 == bone ? way : Vector3.Zero));
}
