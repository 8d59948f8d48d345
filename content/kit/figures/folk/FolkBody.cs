/*
 * Shapes a person's mesh from rings of corners, which are wrapped into tubes and closed at a
 * single point. Fold runs Coat, Face, Hat and Limbs on one shared PaperSkin, then turns it into a
 * mesh and adds the regions for blinking and speaking. The skin keeps the card and the bones
 * chosen last, so order matters within a part: choose both before making the corners and surfaces
 * that need them. Each part starts with its own choice and doesn't rely on what the previous one
 * left behind.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds the mesh of a person: a one-piece coat, a round face and a hat.</summary>
internal static class FolkBody
{
    /// <summary>
    /// Rings that are wrapped together have equal numbers of corners: 8 for the coat and face, 10
    /// for the hat, 5 for the arms, 4 for the legs and stilts. Change the number for a whole tube
    /// at once.
    /// </summary>
    private const int Sides = 8;
    /// <summary>
    /// Offset from the Head bone. Face draws the mouth here and Fold places the speaking region
    /// here, so both move together.
    /// </summary>
    private static readonly Vector3 Mouth = new(0f, 0.018f, 0.184f);
    private static readonly Color Ink = new(0.14f, 0.13f, 0.24f), Glass = new(0.99f, 0.96f, 0.86f);

    public static Mesh Fold(Puppet puppet, Clothes worn)
    {
        var skin = new PaperSkin(puppet);
        Coat(skin, worn);
        Face(skin, worn);
        Hat(skin, worn);
        foreach (var (side, out_) in ((string, float)[])[("Left", -1f), ("Right", 1f)]) Limbs(skin, worn, side, out_);
        // Face places its corners relative to the Head bone, but the regions below are relative to
        // the figure, so the head's rest place is added. A puppet without a "Head" bone causes an
        // ArgumentException.
        var head = puppet.RestPlace(puppet["Head"]);
        return skin.Fold(worn.Name)
            .CanBlink(head.y + 0.12f, Eye(-1f), Eye(1f)).CanSpeak(new Bounds(head + Mouth, new Vector3(0.16f, 0.04f, 0.04f)), 0.045f);

        // Must match the eye panels in Face: they are also centred at side * 0.075, and 0.127 is
        // about halfway between their lower edge at 0.10 and their upper edge at 0.155.
        Bounds Eye(float side) => new(head + new Vector3(side * 0.075f, 0.127f, 0.199f), new Vector3(0.06f, 0.08f, 0.014f));
    }

    private static void Coat(PaperSkin skin, Clothes worn)
    {
        skin.Card = worn.Coat;
        Corner[] hem = Skirt(worn.Hem, 1f), waist = skin.On("Hips", "Spine").Ring(Sides, 0.08f, 0.148f, 0.122f, 0.5f),
            top = skin.On("Chest").Ring(Sides, 0.20f, 0.11f, 0.085f, 0.5f);
        skin.Wrap(hem, waist, skin.On("Chest").Ring(Sides, 0.08f, 0.195f, 0.135f, 0.5f), top);
        skin.Close(top, skin.On("Chest").At(0f, 0.22f, 0f)).Close(hem, skin.On("Hips").At(0f, -worn.Hem - 0.01f, 0f));

        // Adds a hem, printed lines above it, and a collar.
        skin.Card = worn.Trim;
        // The trim is 3% wider than the coat, so it lies outside the coat's surface instead of in
        // it.
        skin.Wrap(Skirt(worn.Hem + 0.005f, 1.03f), Skirt(worn.Hem - 0.03f, 1.03f));
        skin.Card = Ink;
        // With a hem of 0.20, y takes the values 0, 0.055 and 0.11, which gives three lines. The
        // limit keeps the last one above the trim, whose upper edge is 0.03 above the hem.
        for (var y = 0f; worn.IsPrinted && y < worn.Hem - 0.05f; y += 0.055f) skin.Wrap(Skirt(y + 0.014f, 1.02f), Skirt(y, 1.02f));
        for (var y = 0.02f; worn.IsPrinted && y < 0.15f; y += 0.05f)
            skin.Wrap(skin.On("Chest").Ring(Sides, y, 0.19f + y * 0.1f, 0.135f, 0.5f),
                skin.On("Chest").Ring(Sides, y + 0.013f, 0.191f + y * 0.1f, 0.135f, 0.5f));
        skin.Card = worn.Trim;
        skin.Wrap(skin.On("Chest").Ring(Sides, 0.16f, 0.155f, 0.125f, 0.5f), skin.On("Chest").Ring(Sides, 0.24f, 0.105f, 0.095f, 0.5f));

        // Returns a ring at a distance below the hips. Its width grows evenly from 0.148, the
        // waist's width 0.08 above the hips, to Wide at the hem. With the default measurements,
        // the share at the hips is 0.08 / 0.28 = 0.29 and the width 0.166. The clamp keeps the
        // width at Wide for the trim's edge just below the hem.
        Corner[] Skirt(float down, float loose)
        {
            var share = Math.Clamp((down + 0.08f) / (worn.Hem + 0.08f), 0f, 1f);
            float wide = (0.148f + (worn.Wide - 0.148f) * share) * loose;
            return skin.On("Hips").Ring(Sides, -down, wide, wide * 0.9f, 0.5f);
        }
    }

    private static void Face(PaperSkin skin, Clothes worn)
    {
        skin.On("Head").Card = worn.Face;
        Corner[] chin = skin.Ring(Sides, -0.03f, 0.10f, 0.10f, 0.5f), crown = skin.Ring(Sides, 0.27f, 0.15f, 0.14f, 0.5f);
        skin.Wrap(chin, skin.Ring(Sides, 0.05f, 0.185f, 0.18f, 0.5f), skin.Ring(Sides, 0.19f, 0.19f, 0.18f, 0.5f), crown);
        skin.Close(chin, skin.At(0f, -0.05f, 0f)).Close(crown, skin.At(0f, 0.29f, 0f));

        // Adds a nose, and eyes that look like gauges if the person wears glasses.
        skin.Card = Color.Lerp(worn.Face, worn.Trim, 0.35f);
        skin.Close(skin.Loop(4, new Vector3(0f, 0.075f, 0.165f), Vector3.Forward, 0.035f, 0.035f), skin.At(0f, 0.07f, 0.24f));
        skin.Card = Color.Lerp(Ink, worn.Trim, 0.3f);
        skin.Panel(0.008f, skin.At(Mouth.x - 0.045f, Mouth.y + 0.007f, Mouth.z), skin.At(Mouth.x + 0.045f, Mouth.y + 0.007f, Mouth.z),
            skin.At(Mouth.x + 0.03f, Mouth.y - 0.007f, Mouth.z), skin.At(Mouth.x - 0.03f, Mouth.y - 0.007f, Mouth.z));
        foreach (var side in (float[])[-1f, 1f])
        {
            if (worn.HasGlasses)
            {
                // The smaller, lighter disc lies in front of the dark one, which leaves a dark rim
                // 0.014 wide. The eye at 0.198 is in front of both.
                Disc(Ink, 0.068f, 0.176f);
                Disc(Glass, 0.054f, 0.184f);
            }

            // Disc changes the card, so the eye's colour has to be set after the glasses.
            skin.Card = Ink;
            skin.Panel(0.008f, skin.At(side * 0.075f - 0.016f, 0.10f, 0.198f), skin.At(side * 0.075f - 0.010f, 0.155f, 0.198f),
                skin.At(side * 0.075f + 0.010f, 0.155f, 0.198f), skin.At(side * 0.075f + 0.016f, 0.10f, 0.198f));

            void Disc(Color card, float radius, float ahead)
            {
                skin.Card = card;
                skin.Panel(0.008f, skin.Loop(10, new Vector3(side * 0.075f, 0.125f, ahead), Vector3.Forward, radius, radius));
            }
        }
    }

    private static void Hat(PaperSkin skin, Clothes worn)
    {
        const float low = 0.215f;
        skin.On("Head").Card = worn.Hat;
        Corner[] under = skin.Ring(10, low, worn.Brim, worn.Brim), over = skin.Ring(10, low + 0.022f, worn.Brim, worn.Brim),
            foot = skin.Ring(10, low + 0.022f, 0.185f, 0.18f);
        skin.Wrap(under, over).Close(under, skin.At(0f, low - 0.01f, 0f));
        // Both rings are at the same height, so this is the flat upper side of the brim, from its
        // edge to the foot of the crown.
        skin.Join(over, foot, skin.At(0f, -9f, 0f).At);
        if (worn.Top <= 0f)
        {
            // A folded hat narrows from the foot straight to one corner. This selects HatTip, so
            // Head must be selected again for the band below.
            skin.Close(foot, skin.On("HatTip", "Head", 0.4f).At(0f, worn.Crown + low - 0.46f, 0.03f));
        }
        else
        {
            var top = skin.Ring(10, low + worn.Crown, worn.Top, worn.Top);
            skin.Wrap(foot, skin.Ring(10, low + worn.Crown * 0.72f, (worn.Top + 0.185f) / 2f, (worn.Top + 0.18f) / 2f), top);
            skin.Close(top, skin.At(0f, low + worn.Crown + 0.015f, 0f));
        }

        skin.On("Head").Card = worn.IsPrinted ? Ink : worn.Trim;
        // The band is slightly wider than the foot of the crown, so it stays visible around both
        // kinds of hat.
        skin.Wrap(skin.Ring(10, low + 0.03f, 0.19f, 0.185f), skin.Ring(10, low + (worn.IsPrinted ? 0.045f : 0.075f), 0.188f, 0.183f));
    }

    private static void Limbs(PaperSkin skin, Clothes worn, string side, float out_)
    {
        string arm = side + "Arm", forearm = side + "Forearm", hand = side + "Hand", thigh = side + "Thigh", shin = side + "Shin",
            foot = side + "Foot";
        skin.Card = worn.Coat;
        var shoulder = skin.On(arm).Ring(5, 0.045f, 0.055f, 0.06f);
        Corner[] cuff = skin.On(forearm).Ring(5, -0.15f, 0.062f, 0.062f);
        // The third ring names both arm and forearm because the sleeve passes from one bone to the
        // other there. The trouser leg does the same at the knee and ankle.
        skin.Wrap(shoulder, skin.On(arm).Ring(5, -0.05f, 0.07f, 0.07f), skin.On(arm, forearm).Ring(5, -0.19f, 0.05f, 0.052f), cuff);
        skin.Close(shoulder, skin.On(arm).At(0f, 0.07f, 0f));
        skin.Card = worn.Trim;
        skin.Close(cuff, skin.On(forearm).At(0f, -0.155f, 0f));
        skin.Card = worn.Face;
        Corner[] wrist = skin.On(hand).Ring(5, 0.02f, 0.04f, 0.04f), palm = skin.On(hand).Ring(5, -0.05f, 0.055f, 0.06f);
        skin.Wrap(wrist, palm).Close(palm, skin.On(hand).At(0f, -0.095f, 0.01f));

        skin.Card = worn.Legs;
        var leg = skin.On(thigh).Ring(4, 0.02f, 0.07f, 0.075f, 0.5f);
        skin.Wrap(leg, skin.On(thigh, shin).Ring(4, -0.26f, 0.056f, 0.06f, 0.5f), skin.On(shin, foot).Ring(4, -0.24f, 0.058f, 0.06f, 0.5f));
        skin.Close(leg, skin.On(thigh).At(0f, 0.05f, 0f));
        skin.On(foot).Card = Color.Lerp(worn.Legs, Color.Black, 0.35f);
        // The tip of the shoe is moved outwards by 0.015: to -0.015 on the left foot and 0.015 on
        // the right.
        Corner[] sole = [skin.At(0.015f * out_, -0.068f, 0.16f), skin.At(0.06f, -0.068f, 0.05f), skin.At(0.05f, -0.068f, -0.07f),
            skin.At(-0.05f, -0.068f, -0.07f), skin.At(-0.06f, -0.068f, 0.05f)];
        // The same outline is closed twice: up to a point above the foot bone for the shoe, and
        // just below itself for the underside.
        skin.Close(sole, skin.At(0f, 0.05f, -0.01f)).Close(sole, skin.At(0f, -0.07f, 0f));
        if (worn.Stilts <= 0f) return;
        skin.Card = worn.Trim;
        // The foot is still the selected bone here, so the stilt moves with it. Its lower end is
        // the stilt's length plus HeroRig.Ankle below that bone.
        Corner[] high = skin.Ring(4, -0.05f, 0.045f, 0.045f), ground = skin.Ring(4, -worn.Stilts - HeroRig.Ankle, 0.032f, 0.032f);
        skin.Wrap(high, ground).Close(ground, skin.At(0f, -worn.Stilts - HeroRig.Ankle - 0.01f, 0f));
    }
}
