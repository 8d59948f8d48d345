using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Builds the spider's mesh: a dark body with sharp edges, legs like bent strips, and bright marks on its back and belly.
/// </summary>
internal static class SpiderBody
{
    private static readonly Color Dark = new(0.25f, 0.20f, 0.40f), Leg = new(0.36f, 0.28f, 0.54f), Deep = new(0.17f, 0.14f, 0.29f);

    public static Mesh Fold(Puppet puppet)
    {
        var skin = new PaperSkin(puppet);

        skin.Card = Dark;
        skin.On("Body");
        Corner[] front = skin.Loop(6, new(0f, 0.005f, 0.13f), Vector3.Forward, 0.115f, 0.075f),
            middle = skin.Loop(6, default, Vector3.Forward, 0.165f, 0.10f),
            back = skin.Loop(6, new(0f, 0.01f, -0.13f), Vector3.Forward, 0.08f, 0.06f);
        skin.Wrap(front, middle, back).Close(back, skin.At(0f, 0.01f, -0.16f)).Close(front, skin.At(0f, 0f, 0.15f));

        skin.On("Head");
        Corner[] neck = skin.Loop(5, new(0f, 0f, -0.06f), Vector3.Forward, 0.10f, 0.075f),
            brow = skin.Loop(5, new(0f, 0.005f, 0.05f), Vector3.Forward, 0.115f, 0.085f);
        skin.Wrap(neck, brow).Close(brow, skin.At(0f, -0.025f, 0.16f)).Close(neck, skin.At(0f, 0f, -0.08f));
        skin.Card = FoePaper.Eye;
        foreach (var side in (float[])[-1f, 1f])
        {
            skin.Panel(0.014f, skin.At(0.020f * side, 0.050f, 0.100f), skin.At(0.040f * side, 0.075f, 0.080f),
                skin.At(0.072f * side, 0.062f, 0.075f), skin.At(0.045f * side, 0.035f, 0.104f));
            skin.Card = Deep;
            var jaw = skin.Loop(3, new(0.045f * side, -0.035f, 0.09f), new(0f, -0.5f, 1f), 0.028f, 0.028f);
            skin.Close(jaw, skin.At(0.02f * side, -0.13f, 0.15f)).Close(jaw, skin.At(0.05f * side, 0f, 0.04f));
            skin.Card = FoePaper.Eye;
        }

        // Adds the abdomen: six ridges that meet in a point.
        skin.Card = Dark;
        skin.On("Tail");
        Corner[] root = skin.Loop(6, new(0f, 0f, -0.02f), Vector3.Forward, 0.07f, 0.06f),
            full = skin.Loop(6, new(0f, 0.06f, -0.19f), Vector3.Forward, 0.215f, 0.17f);
        skin.On("TailTip");
        Corner[] end = skin.Loop(6, new(0f, 0.01f, -0.04f), Vector3.Forward, 0.15f, 0.125f);
        skin.Wrap(root, full, end).Close(root, skin.On("Tail").At(0f, 0f, 0f)).Close(end, skin.On("TailTip").At(0f, 0.03f, -0.20f));

        // The bright mark that shows where to hit is folded over the ridge of the abdomen. A second mark is on the underside.
        skin.Card = FoePaper.Mark;
        skin.On("Tail");
        foreach (var (up, side) in ((float, float)[])[(1f, 1f), (-1f, 1f)])
        {
            Corner On(float right, float height, float ahead) => skin.At(right * side, 0.06f + up * height, ahead);
            Corner ahead = On(0f, 0.122f, -0.105f), top = On(0f, 0.184f, -0.20f), behind = On(0f, 0.142f, -0.36f),
                right = On(0.135f, 0.120f, -0.215f), left = On(-0.135f, 0.120f, -0.215f);
            skin.Panel(0.016f, top, behind, right, ahead);
            skin.Panel(0.016f, top, ahead, left, behind);
        }

        for (var i = 0; i < 8; i++) Limb(skin, puppet, i);

        // The thread from which the spider hangs is only visible while its end is moved away from the body.
        skin.Card = new Color(0.93f, 0.92f, 0.88f);
        skin.Wrap(skin.On("Thread").Ring(3, 0f, 0.012f, 0.012f), skin.On("ThreadEnd").Ring(3, 0f, 0.012f, 0.012f));
        return skin.Fold("Spider");
    }

    private static void Limb(PaperSkin skin, Puppet puppet, int leg)
    {
        string hip = SpiderRig.NameOf(leg, "Hip"), knee = SpiderRig.NameOf(leg, "Knee"), foot = SpiderRig.NameOf(leg, "Foot");
        Vector3 thigh = puppet.RestOffset(puppet[knee]), shin = puppet.RestOffset(puppet[foot]),
            bend = (thigh.Normalized + shin.Normalized) * 0.5f;
        skin.Card = Leg;
        Corner[] joint = skin.On(hip, knee).Loop(4, thigh, bend, 0.030f, 0.036f);
        skin.Wrap(skin.On(hip).Loop(4, thigh * 0.02f, thigh, 0.028f, 0.034f), skin.On(hip).Loop(4, thigh * 0.55f, thigh, 0.042f, 0.055f),
            joint);
        skin.Card = Dark;
        // The upper and lower leg share the ring of corners at the knee, so that no gap appears.
        Corner[] calf = skin.On(knee).Loop(4, shin * 0.28f, shin, 0.040f, 0.052f);
        skin.Wrap(joint, calf).Close(calf, skin.On(knee).At(shin.x, shin.y, shin.z));
    }
}
