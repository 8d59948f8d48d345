/*
 * Folds the boss from coloured card around the bones of a puppet: trunk, head, ruff, then limbs.
 * The methods share one PaperSkin, which remembers two choices: Card colours the pieces that
 * follow, and On selects the bone, or blend of two bones, that carries the corners that follow.
 * Both stay in force across calls, so each method sets them before it adds pieces. Eyes and limbs
 * are described once and mirrored by a factor of -1 for left and 1 for right. Foes.Boss then adds
 * the singing shape, which swells the mesh between the heights 0.45 and 1.45, so moving the trunk
 * also changes what swells.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Builds the boss's mesh: a pleated body like a lantern, a very wide mouth, a white ruff, and a bright mark below the belly, which shows
/// where to hit.
/// </summary>
internal static class BossBody
{
    private static readonly Color Plum = new(0.36f, 0.13f, 0.24f), Dark = new(0.25f, 0.09f, 0.19f), Pale = new(0.74f, 0.52f, 0.47f),
        Ruff = new(0.96f, 0.94f, 0.90f), Gum = new(0.72f, 0.16f, 0.20f);

    public static Mesh Fold(Puppet puppet)
    {
        var skin = new PaperSkin(puppet);
        Trunk(skin);
        Head(skin);
        Collar(skin);
        Limbs(skin, "Left", -1f);
        Limbs(skin, "Right", 1f);
        return skin.Fold("Boss");
    }

    private static void Trunk(PaperSkin skin)
    {
        skin.Card = Plum;
        // Positions count from the first bone given to On. Where a second bone is named, the
        // corners follow both, so the trunk bends smoothly between hips, chest and head. The two
        // end rings are kept in variables because Wrap and Close must meet at the same corners.
        Corner[] seat = skin.On("Hips").Ring(12, -0.44f, 0.42f, 0.40f), low = skin.On("Hips").Ring(12, -0.14f, 0.86f, 0.78f, 0f, 0.07f),
            top = skin.On("Chest", "Head", 0.5f).Ring(12, 0.46f, 0.40f, 0.38f, 0f, 0f, 0f, 0.08f);
        skin.Wrap(seat, low, skin.On("Hips", "Chest", 0.4f).Ring(12, 0.24f, 0.96f, 0.88f, 0f, 0.07f),
            skin.On("Chest").Ring(12, 0.12f, 0.84f, 0.76f, 0f, 0.06f), top);
        skin.Close(seat, skin.On("Hips").At(0f, -0.46f, 0f)).Close(top, skin.On("Head").At(0f, 0.05f, 0f));

        // The belly is lighter than the body. The mark below the belly shows where to hit, and is only visible while the boss lies on its
        // back.
        skin.Card = Pale;
        // The three rows are bound to the same bones as the trunk rings behind them, so the belly
        // bends with the body instead of sinking into it.
        skin.Band(0.03f,
            [skin.On("Hips").At(-0.34f, -0.10f, 0.77f), skin.On("Hips").At(0f, -0.13f, 0.82f), skin.On("Hips").At(0.34f, -0.10f, 0.77f)],
            [skin.On("Hips", "Chest", 0.4f).At(-0.42f, 0.24f, 0.82f), skin.On("Hips", "Chest", 0.4f).At(0f, 0.24f, 0.92f),
                skin.On("Hips", "Chest", 0.4f).At(0.42f, 0.24f, 0.82f)],
            [skin.On("Chest").At(-0.30f, 0.14f, 0.73f), skin.On("Chest").At(0f, 0.16f, 0.79f), skin.On("Chest").At(0.30f, 0.14f, 0.73f)]);
        skin.Card = FoePaper.Mark;
        skin.On("Hips");
        Corner ahead = skin.At(0f, -0.18f, 0.90f), left = skin.At(-0.42f, -0.43f, 0.42f), right = skin.At(0.42f, -0.43f, 0.42f),
            middle = skin.At(0f, -0.50f, 0.46f), behind = skin.At(0f, -0.55f, -0.10f);
        // The panels go round the shared middle corner in one direction (left, ahead, right,
        // behind), so they join without gaps and face the same way.
        skin.Panel(0.03f, middle, left, ahead).Panel(0.03f, middle, ahead, right).Panel(0.03f, middle, right, behind)
            .Panel(0.03f, middle, behind, left);

        // Adds warts to the back of the body.
        skin.Card = Dark;
        foreach (var (angle, up, size) in ((float, float, float)[])[(180f, 0.30f, 0.17f), (138f, 0.18f, 0.12f), (222f, 0.16f, 0.13f),
            (160f, 0.02f, 0.12f), (205f, -0.06f, 0.10f), (112f, 0.30f, 0.10f), (246f, 0.34f, 0.11f)])
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180f);
            skin.On("Hips", "Chest", 0.4f);
            // Turns a position relative to the wart into one on the body: across runs sideways
            // along the surface, and out_ is the distance from the body's axis. Angle 0 is the
            // front. The factor 0.93 flattens the circle, because the body is less deep than wide.
            // For 180 degrees, the tip lies at z = -1.06 * 0.93 = -0.99, outside the body, and the
            // base at -0.82, sunk into it.
            Corner On(float across, float rise, float out_) =>
                skin.At(sin * out_ + cos * across, up + rise, (cos * out_ - sin * across) * 0.93f);
            Corner tip = On(0f, 0f, 1.06f), above = On(0f, size, 0.88f), below = On(0f, -size, 0.88f), one = On(size, 0f, 0.88f),
                other = On(-size, 0f, 0.88f);
            // This point on the body's axis tells the facets which side is inside. The four facets
            // form a pyramid without a base, which the body hides.
            var inside = skin.At(0f, up, 0f).At;
            skin.Facet(inside, above, one, tip).Facet(inside, one, below, tip).Facet(inside, below, other, tip)
                .Facet(inside, other, above, tip);
        }
    }

    private static void Head(PaperSkin skin)
    {
        skin.Card = Plum;
        skin.On("Head");
        Corner[] lip = skin.Ring(10, 0.04f, 0.70f, 0.60f, 0f, 0f, 0f, 0.12f), brow = skin.Ring(10, 0.24f, 0.58f, 0.46f, 0f, 0f, 0f, 0.06f);
        skin.Wrap(lip, brow).Close(brow, skin.At(0f, 0.33f, 0f));
        skin.Card = Gum;
        // The roof of the mouth is seen from below. The last point, 9 units above the head,
        // therefore marks the upper side as the inside.
        skin.Close(lip, skin.At(0f, 0.10f, 0.12f), skin.At(0f, 9f, 0f).At);

        // Adds a dark sheet that covers the top of the head like a cap.
        skin.Card = Dark;
        // The sheet lies just above the top of the head, which closes at 0.33; at the same height,
        // the two surfaces would overlap.
        skin.Panel(0.03f, skin.At(0f, 0.335f, 0.36f), skin.At(-0.17f, 0.335f, 0.04f), skin.At(0f, 0.345f, -0.34f),
            skin.At(0.17f, 0.335f, 0.04f));

        // Adds small irregular teeth along the lip.
        skin.Card = Ruff;
        // Skipping 0 leaves a gap in the middle, with three teeth on either side, up to 0.9
        // radians (about 52 degrees) from the front.
        for (var i = -3; i <= 3; i++)
        {
            if (i == 0) continue;
            var (sin, cos) = MathF.SinCos(i * 0.30f);
            // The teeth follow the ellipse of the lip, slightly within its radii 0.70 and 0.60,
            // around the same centre at z = 0.12. For i = 1, the tooth stands at x = 0.19, z =
            // 0.65, and its tip hangs down to -0.10.
            float x = 0.64f * sin, z = 0.12f + 0.55f * cos, length = i % 2 == 0 ? 0.10f : 0.15f;
            skin.Panel(0.02f, skin.At(x - 0.05f * cos, 0.05f, z + 0.05f * sin), skin.At(x + 0.05f * cos, 0.05f, z - 0.05f * sin),
                skin.At(x, 0.05f - length, z));
        }

        skin.Card = Dark;
        skin.On("Jaw");
        // These rings aren't wrapped to the lip, so the mouth can open. They lie 0.34 ahead of the
        // jaw bone, which thus acts as a hinge at the back.
        Corner[] rim = skin.Ring(10, 0f, 0.68f, 0.58f, 0f, 0f, 0f, 0.34f), chin = skin.Ring(10, -0.14f, 0.46f, 0.40f, 0f, 0f, 0f, 0.30f);
        skin.Wrap(rim, chin);
        skin.Card = Pale;
        // The centre of the chin belongs to another bone than its ring, so the throat can move
        // without the jaw.
        skin.Close(chin, skin.On("Throat").At(0f, -0.10f, 0.02f));
        skin.Card = Gum;
        // On must select the jaw again after the throat. Here the inside is far below, because the
        // floor of the mouth is seen from above.
        skin.Close(rim, skin.On("Jaw").At(0f, -0.06f, 0.34f), skin.At(0f, -9f, 0f).At);

        foreach (var side in (string[])["Left", "Right"])
        {
            var out_ = side == "Left" ? -1f : 1f;
            skin.Card = Plum;
            skin.On(side + "Eye");
            Corner[] socket = skin.Ring(6, -0.14f, 0.20f, 0.20f), lid = skin.Ring(6, 0.06f, 0.17f, 0.16f);
            skin.Wrap(socket, lid).Close(lid, skin.At(0f, 0.14f, -0.02f));
            skin.Card = FoePaper.Eye;
            // The tilt changes sign with the side, so on both eyes the inner corner is at 0.02 and
            // the outer one at -0.04.
            skin.Panel(0.03f, skin.At(-0.14f, -0.01f + 0.03f * out_, 0.18f), skin.At(0f, 0.055f, 0.20f),
                skin.At(0.14f, -0.01f - 0.03f * out_, 0.18f), skin.At(0f, -0.12f, 0.225f));
            skin.Card = Dark;
            // The pupils lie slightly in front of the eyes and are shifted by 0.02 towards the
            // middle of the face.
            skin.Panel(0.03f, skin.At(-0.045f - 0.02f * out_, 0.02f, 0.222f), skin.At(0.045f - 0.02f * out_, 0.02f, 0.222f),
                skin.At(0.03f - 0.02f * out_, -0.07f, 0.236f), skin.At(-0.03f - 0.02f * out_, -0.07f, 0.236f));
        }
    }

    // Adds the ruff: one long strip in zigzag folds.
    private static void Collar(PaperSkin skin)
    {
        const int folds = 36;
        skin.Card = Ruff;
        skin.On("Chest", "Head", 0.45f);
        var inner = new Corner[folds + 1];
        var outer = new Corner[folds + 1];
        for (var i = 0; i <= folds; i++)
        {
            // The strip has one more corner than folds, and the remainder gives the last corner
            // exactly the angle of the first, which closes the circle. The number of folds must be
            // even, or the heights at the seam would differ.
            var (sin, cos) = MathF.SinCos((i % folds) * MathF.Tau / folds);
            var up = i % 2 == 0 ? 0.055f : -0.055f;
            // The folds deepen outwards: the inner edge varies by 0.0275 up and down, the outer
            // edge by 0.0825.
            inner[i] = skin.At(sin * 0.42f, 0.36f + up * 0.5f, 0.06f + cos * 0.40f);
            outer[i] = skin.At(sin * 0.93f, 0.33f + up * 1.5f, 0.06f + cos * 0.88f);
        }

        skin.Band(0.018f, inner, outer);
    }

    private static void Limbs(PaperSkin skin, string side, float out_)
    {
        string arm = side + "Arm", forearm = side + "Forearm", hand = side + "Hand", thigh = side + "Thigh", shin = side + "Shin",
            foot = side + "Foot";
        skin.Card = Plum;
        Corner[] shoulder = skin.On(arm).Ring(5, 0.10f, 0.13f, 0.15f),
            wrist = skin.On(forearm, hand).Ring(5, -0.40f, 0.09f, 0.09f, 0f, 0f, 0f, 0.14f);
        skin.Wrap(shoulder, skin.On(arm).Ring(5, -0.16f, 0.17f, 0.18f, 0f, 0f, 0.10f * out_),
            skin.On(arm, forearm).Ring(5, -0.40f, 0.12f, 0.13f, 0f, 0f, 0.22f * out_),
            skin.On(forearm).Ring(5, -0.18f, 0.14f, 0.15f, 0f, 0f, 0f, 0.06f), wrist);
        skin.Close(shoulder, skin.On(arm).At(0f, 0.16f, 0f));
        Palm(skin, hand, 1f);

        skin.Card = Plum;
        // This is the way from hip to knee. It leads outwards and slightly up, so the boss squats
        // like a toad.
        var way = new Vector3(0.48f * out_, 0.16f, 0.18f);
        // The thigh isn't vertical, so Loop sets its cross-sections at right angles to a given
        // direction. The direction at the knee lies between those of thigh and shin, which keeps
        // the bend from pinching. Both parts use this same loop, so the colour changes there
        // without a gap.
        Corner[] knee = skin.On(thigh, shin).Loop(5, way, new Vector3(0.3f * out_, -0.4f, 0.2f), 0.15f, 0.15f),
            ankle = skin.On(shin, foot).Ring(5, -0.54f, 0.09f, 0.10f, 0f, 0f, 0.02f * out_, 0.06f);
        skin.Wrap(skin.On(thigh).Loop(5, way * -0.1f, way, 0.24f, 0.26f), skin.On(thigh).Loop(5, way * 0.55f, way, 0.25f, 0.28f), knee);
        skin.Card = Dark;
        skin.Wrap(knee, skin.On(shin).Ring(5, -0.24f, 0.16f, 0.17f, 0f, 0f, 0.01f * out_, 0.03f), ankle);
        Palm(skin, foot, 1.35f);
    }

    // Adds a hand or foot: three long webbed fingers.
    private static void Palm(PaperSkin skin, string bone, float size)
    {
        skin.Card = Pale;
        skin.On(bone);
        // Scaling every coordinate here makes the foot a hand enlarged by 1.35. The corners belong
        // to the bone selected just before.
        Corner At(float right, float up, float ahead) => skin.At(right * size, up * size, ahead * size);
        skin.Band(0.05f * size,
            [At(-0.07f, 0.02f, -0.08f), At(-0.02f, 0.03f, -0.09f), At(0.02f, 0.03f, -0.09f), At(0.07f, 0.02f, -0.08f)],
            [At(-0.15f, 0f, 0.12f), At(-0.05f, 0.03f, 0.15f), At(0.05f, 0.03f, 0.15f), At(0.15f, 0f, 0.12f)]);
        // The fingers spread from 0.11 apart at the root to 0.19 at the tip. Through i * i, the
        // outer two end at 0.28 and the middle one at 0.32, before scaling.
        for (var i = -1; i <= 1; i++)
            skin.Panel(0.045f * size, At(i * 0.11f - 0.045f, 0f, 0.12f), At(i * 0.11f + 0.045f, 0f, 0.12f),
                At(i * 0.19f + 0.03f, -0.015f, 0.32f - 0.04f * i * i), At(i * 0.19f - 0.03f, -0.015f, 0.32f - 0.04f * i * i));
    }
}
