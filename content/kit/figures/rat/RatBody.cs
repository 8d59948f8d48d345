/*
 * Shapes the rat from coloured paper pieces fixed to the bones of a puppet and returns them as one
 * mesh. Fold creates one PaperSkin and hands it to Head, Limbs and Tail, which add their pieces to
 * it. The skin remembers the current colour (Card) and the bones chosen last (On), so each piece
 * depends on the assignments and calls before it. Positions are relative to the chosen bone, and
 * the bone names must match those that RatRig gives its puppet.
 */
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds the rat's mesh: a stout body, a long snout, and the bright mark from its nose to the top of its head.</summary>
internal static class RatBody
{
    private static readonly Color Fur = new(0.36f, 0.25f, 0.30f), Dark = new(0.25f, 0.17f, 0.23f), Skin = new(0.66f, 0.42f, 0.45f),
        Tooth = new(0.97f, 0.95f, 0.88f);

    public static Mesh Fold(Puppet puppet)
    {
        var skin = new PaperSkin(puppet) { Card = Fur };
        Corner[] seat = skin.On("Hips").Ring(7, -0.10f, 0.15f, 0.14f),
            top = skin.On("Chest", "Neck", 0.6f).Ring(7, 0.20f, 0.13f, 0.13f, 0f, 0f, 0f, 0.03f);
        // Rings near a joint follow two bones, so that the body bends there. Heights count from
        // the first bone: 0.20 above the hips lies just below the belly bone at 0.22.
        skin.Wrap(seat, skin.On("Hips").Ring(7, 0.02f, 0.23f, 0.22f), skin.On("Hips", "Belly").Ring(7, 0.20f, 0.29f, 0.27f),
            skin.On("Belly", "Chest").Ring(7, 0.20f, 0.26f, 0.25f), skin.On("Chest").Ring(7, 0.10f, 0.215f, 0.20f), top);
        skin.Close(seat, skin.On("Hips").At(0f, -0.14f, 0f)).Close(top, skin.On("Neck").At(0f, 0.06f, 0.02f));
        // Adds a lighter front with a jagged edge.
        skin.Card = Skin;
        // Each row hangs on the same bones as the body ring behind it, so that the patch bends
        // with the body. The middle corner lies further forward, which makes a crease.
        skin.Band(0.014f,
            [skin.On("Hips", "Belly").At(-0.10f, 0.16f, 0.262f), skin.On("Hips", "Belly").At(0f, 0.12f, 0.285f),
                skin.On("Hips", "Belly").At(0.10f, 0.16f, 0.262f)],
            [skin.On("Belly", "Chest").At(-0.12f, 0.20f, 0.235f), skin.On("Belly", "Chest").At(0f, 0.20f, 0.27f),
                skin.On("Belly", "Chest").At(0.12f, 0.20f, 0.235f)],
            [skin.On("Chest").At(-0.06f, 0.11f, 0.198f), skin.On("Chest").At(0f, 0.13f, 0.212f),
                skin.On("Chest").At(0.06f, 0.11f, 0.198f)]);

        Head(skin);
        Limbs(skin, "Left", -1f);
        Limbs(skin, "Right", 1f);
        Tail(skin);
        return skin.Fold("Rat");
    }

    private static void Head(PaperSkin skin)
    {
        skin.Card = Fur;
        skin.On("Head");
        Corner[] back = skin.Loop(6, new(0f, 0.01f, -0.12f), Vector3.Forward, 0.12f, 0.11f),
            skull = skin.Loop(6, new(0f, 0.045f, 0.01f), Vector3.Forward, 0.175f, 0.145f);
        Corner[] cheek = skin.Loop(6, new(0f, 0.02f, 0.13f), Vector3.Forward, 0.135f, 0.10f),
            snout = skin.Loop(6, new(0f, 0.005f, 0.36f), Vector3.Forward, 0.05f, 0.045f);
        skin.Wrap(back, skull, cheek, snout).Close(back, skin.At(0f, 0f, -0.16f)).Close(snout, skin.At(0f, 0f, 0.38f));

        // The bright mark that shows where to hit runs from the nose along the ridge of the snout to the top of the head.
        skin.Card = FoePaper.Mark;
        var nose = skin.Loop(5, new(0f, 0.012f, 0.385f), Vector3.Forward, 0.058f, 0.052f);
        skin.Close(nose, skin.At(0f, 0.01f, 0.45f)).Close(nose, skin.At(0f, 0.01f, 0.33f));
        // Makes three corners across the ridge, the outer two lower by drop: with up 0.206 and
        // drop 0.036, the edges are at 0.170. The current bone must still be the head.
        Corner[] Row(float half, float up, float drop, float ahead) =>
            [skin.At(-half, up - drop, ahead), skin.At(0f, up, ahead), skin.At(half, up - drop, ahead)];
        skin.Band(0.014f, Row(0.012f, 0.062f, 0.006f, 0.345f), Row(0.050f, 0.134f, 0.026f, 0.13f), Row(0.085f, 0.206f, 0.036f, 0.01f),
            Row(0.02f, 0.155f, 0.008f, -0.115f));

        foreach (var side in (float[])[-1f, 1f])
        {
            skin.Card = FoePaper.Eye;
            skin.Panel(0.016f, skin.At(0.070f * side, 0.108f, 0.140f), skin.At(0.118f * side, 0.118f, 0.075f),
                skin.At(0.140f * side, 0.088f, 0.085f), skin.At(0.104f * side, 0.080f, 0.148f));
            skin.Card = Tooth;
            skin.Panel(0.012f, skin.At(0.003f * side, -0.025f, 0.35f), skin.At(0.032f * side, -0.025f, 0.34f),
                skin.At(0.028f * side, -0.10f, 0.345f), skin.At(0.006f * side, -0.105f, 0.355f));
            // Each ear is one sheet, folded along its middle.
            var name = side < 0f ? "Left" : "Right";
            skin.Card = Skin;
            // The middle row follows both ear bones, so that the ear bends where the tip bone
            // begins, 0.12 up and 0.08 out. The middle corner of each row lies further back than
            // the outer two, which gives the fold.
            skin.Band(0.016f,
                [skin.On(name + "Ear").At(-0.03f * side, 0f, 0f), skin.On(name + "Ear").At(0.005f * side, 0.01f, -0.03f),
                    skin.On(name + "Ear").At(0.035f * side, -0.03f, 0f)],
                [skin.On(name + "Ear", name + "EarTip").At(0.0f * side, 0.15f, 0.01f),
                    skin.On(name + "Ear", name + "EarTip").At(0.08f * side, 0.12f, -0.045f),
                    skin.On(name + "Ear", name + "EarTip").At(0.15f * side, 0.055f, 0.01f)],
                [skin.On(name + "EarTip").At(0.035f * side, 0.09f, 0f), skin.On(name + "EarTip").At(0.07f * side, 0.10f, -0.01f),
                    skin.On(name + "EarTip").At(0.085f * side, 0.055f, 0f)]);
            // The ears have changed the current bone. Without this call, the eye and the tooth of
            // the second side would hang on an ear tip.
            skin.On("Head");
        }

        skin.Card = Dark;
        skin.On("Jaw");
        Corner[] hinge = skin.Loop(4, new(0f, -0.025f, 0.03f), Vector3.Forward, 0.09f, 0.035f),
            chin = skin.Loop(4, new(0f, -0.035f, 0.24f), Vector3.Forward, 0.035f, 0.018f);
        skin.Wrap(hinge, chin).Close(chin, skin.At(0f, -0.03f, 0.27f)).Close(hinge, skin.At(0f, -0.02f, 0f));
    }

    /// <summary>
    /// Adds an arm and a leg. out_ is -1 for the left side and 1 for the right, and mirrors the
    /// sideways offsets of elbow and knee.
    /// </summary>
    private static void Limbs(PaperSkin skin, string side, float out_)
    {
        string arm = side + "Arm", forearm = side + "Forearm", paw = side + "Paw", thigh = side + "Thigh", shin = side + "Shin",
            foot = side + "Foot";
        skin.Card = Fur;
        Corner[] shoulder = skin.On(arm).Ring(5, 0.06f, 0.07f, 0.08f),
            wrist = skin.On(forearm, paw).Ring(5, -0.24f, 0.04f, 0.04f, 0f, 0f, 0f, 0.02f);
        // The third ring sits exactly at the elbow (0.24 down, 0.03 out, as in RatRig) and follows
        // both bones, so that the arm bends at the joint.
        skin.Wrap(shoulder, skin.On(arm).Ring(5, -0.08f, 0.095f, 0.10f),
            skin.On(arm, forearm).Ring(5, -0.24f, 0.065f, 0.07f, 0f, 0f, 0.03f * out_), skin.On(forearm).Ring(5, -0.12f, 0.072f, 0.075f),
            wrist);
        skin.Close(shoulder, skin.On(arm).At(0f, 0.09f, 0f));
        Hand(skin, paw, 1f);

        // Hand has left the colour of the claws in the skin, so it must be set again.
        skin.Card = Dark;
        Corner[] hip = skin.On(thigh).Ring(4, 0.05f, 0.08f, 0.09f),
            ankle = skin.On(shin, foot).Ring(4, -0.16f, 0.035f, 0.04f, 0f, 0f, 0f, -0.03f);
        skin.Wrap(hip, skin.On(thigh).Ring(4, -0.08f, 0.085f, 0.095f),
            skin.On(thigh, shin).Ring(4, -0.17f, 0.06f, 0.065f, 0f, 0f, 0.02f * out_, 0.03f), ankle);
        skin.Close(hip, skin.On(thigh).At(0f, 0.07f, 0f));
        Hand(skin, foot, 1.2f);
    }

    // Adds a flat paw with three claws for digging.
    private static void Hand(PaperSkin skin, string bone, float size)
    {
        skin.Card = Skin;
        skin.On(bone);
        Corner[] heel = skin.Loop(4, new(0f, 0f, -0.03f), Vector3.Forward, 0.045f * size, 0.03f),
            palm = skin.Loop(4, new(0f, -0.005f, 0.07f * size), Vector3.Forward, 0.085f * size, 0.026f);
        skin.Wrap(heel, palm).Close(heel, skin.At(0f, 0f, -0.05f)).Close(palm, skin.At(0f, -0.005f, 0.09f * size));
        skin.Card = Tooth;
        // The claws are 0.052 apart at the base and 0.065 at the tip, so they spread. At size 1,
        // the claw for i = 1 reaches from 0.034 to 0.070 at its base and ends at 0.065.
        for (var i = -1; i <= 1; i++)
            skin.Panel(0.016f, skin.At((i * 0.052f - 0.018f) * size, 0f, 0.07f * size),
                skin.At((i * 0.052f + 0.018f) * size, 0f, 0.07f * size), skin.At(i * 0.065f * size, -0.022f, 0.155f * size));
    }

    private static void Tail(PaperSkin skin)
    {
        skin.Card = Skin;
        var rows = new Corner[7][];
        for (var i = 0; i < rows.Length; i++)
        {
            var width = 0.048f - 0.0065f * i;
            // Seven rows cover six bones: rows 1 to 5 lie on joints and follow the bones on both
            // sides, and row 6 lies one bone length (0.17) behind Tail6, where no further bone
            // follows.
            if (i == 0) skin.On("Tail1");
            else if (i < 6) skin.On($"Tail{i + 1}", $"Tail{i}");
            else skin.On("Tail6");
            var end = i == 6 ? -0.17f : 0f;
            rows[i] = skin.Loop(4, new Vector3(0f, i == 6 ? -0.02f : 0f, end), Vector3.Forward, width, width);
        }

        skin.Wrap(rows).Close(rows[^1], skin.On("Tail6").At(0f, -0.02f, -0.24f));
    }
}
