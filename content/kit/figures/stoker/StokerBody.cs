/*
 * Builds the stoker's shapes in two ways. Make wraps rings of corners around the puppet's bones
 * and folds them into one mesh, with Head, Arm and Shovel adding their parts to the same
 * PaperSkin. Mask and Face instead return separate cards, so the mask isn't part of the body. Both
 * builders keep state: the bone, colour or position set last applies to the shapes that follow, so
 * the order of the calls matters.
 */
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Builds the stoker's mesh: a long sooty coat, a mask made of a coffee filter, two gauges as eyes, a tall hat and a shovel.
/// </summary>
internal static class StokerBody
{
    /// <summary>
    /// Corners in each ring of the coat and the head. Rings that are wrapped together have equal
    /// counts; the hat uses 12, the arms 7 and the shovel's shaft 5.
    /// </summary>
    private const int Sides = 10;

    private static readonly Color Soot = new(0.17f, 0.14f, 0.20f), Edge = new(0.30f, 0.26f, 0.34f), Glow = new(1f, 0.56f, 0.18f),
        Filter = new(0.97f, 0.94f, 0.86f), Brass = new(0.92f, 0.66f, 0.26f), Dial = new(1f, 0.98f, 0.88f), Wood = new(0.46f, 0.30f, 0.26f),
        Steel = new(0.58f, 0.62f, 0.68f);

    public static Mesh Make(Puppet puppet)
    {
        var skin = new PaperSkin(puppet) { Card = Soot };
        // The folds of the coat get wider towards the ground.
        Corner[] hem = skin.On("Hips").Ring(Sides, 0f, 0.60f, 0.52f, 0f, 0.14f), knees = skin.Ring(Sides, 0.42f, 0.46f, 0.40f, 0f, 0.08f),
            belt = skin.On("Chest").Ring(Sides, -0.08f, 0.31f, 0.27f), shoulders = skin.Ring(Sides, 0.28f, 0.34f, 0.24f),
            neck = skin.Ring(Sides, 0.38f, 0.15f, 0.14f);
        // The hem and knees belong to the hips and the belt to the chest, so the coat bends at the
        // waist. The closing point lies 0.1 above the hem, which makes the underside hollow.
        skin.Wrap(hem, knees, belt).Close(hem, skin.On("Hips").At(0f, 0.1f, 0f));
        skin.Card = Edge;
        skin.Wrap(belt, shoulders);
        skin.Card = Soot;
        skin.Wrap(shoulders, neck);
        skin.Card = Brass;
        // Three brass squares, 0.06 wide, down the front. At a depth of about 0.30, they stand
        // clear of the coat, which is 0.27 deep at the belt and 0.24 at the shoulders.
        foreach (var up in (float[])[-0.02f, 0.1f, 0.22f])
            skin.On("Chest").Panel(0.02f, skin.At(-0.03f, up - 0.03f, 0.30f), skin.At(0.03f, up - 0.03f, 0.30f),
                skin.At(0.03f, up + 0.03f, 0.29f), skin.At(-0.03f, up + 0.03f, 0.29f));
        Head(skin);
        foreach (var (side, out_) in ((string, float)[])[("Left", -1f), ("Right", 1f)]) Arm(skin, side, out_);
        Shovel(skin.On("RightHand"));
        return skin.Fold("Stoker");
    }

    private static void Head(PaperSkin skin)
    {
        skin.On("Head");
        skin.Card = Edge;
        Corner[] chin = skin.Ring(Sides, 0f, 0.14f, 0.14f), cheeks = skin.Ring(Sides, 0.14f, 0.26f, 0.25f),
            brow = skin.Ring(Sides, 0.36f, 0.24f, 0.23f);
        skin.Wrap(chin, cheeks, brow);
        skin.Card = Soot;
        // The head is left open at the brow, 0.36 up; the underside of the brim, from 0.37 to
        // 0.40, covers it.
        Corner[] brim = skin.Ring(12, 0.40f, 0.36f, 0.36f), above = skin.Ring(12, 0.43f, 0.36f, 0.36f),
            foot = skin.Ring(12, 0.42f, 0.24f, 0.24f),
            band = skin.Ring(12, 0.53f, 0.235f, 0.235f), top = skin.Ring(12, 0.86f, 0.21f, 0.21f);
        skin.Close(brim, skin.At(0f, 0.37f, 0f)).Wrap(brim, above).Join(above, foot, skin.At(0f, 0.3f, 0f).At);
        skin.Card = Glow;
        skin.Wrap(foot, band);
        skin.Card = Soot;
        skin.Wrap(band, top).Close(top, skin.At(0f, 0.88f, 0f));
    }

    private static void Arm(PaperSkin skin, string side, float out_)
    {
        skin.Card = Soot;
        Corner[] shoulder = skin.On(side + "Arm").Loop(7, new Vector3(0f, 0.02f, 0f), Vector3.Down, 0.12f, 0.12f),
            cuff = skin.On(side + "Hand").Loop(7, new Vector3(0f, 0.10f, 0f), Vector3.Down, 0.13f, 0.13f);
        skin.Wrap(shoulder, cuff).Close(shoulder, skin.On(side + "Arm").At(0f, 0.08f, 0f));
        skin.Card = Glow;
        // The wrist starts at the same height as the cuff but is narrower, 0.10 against 0.13, so
        // the hand comes out of an open sleeve.
        Corner[] wrist = skin.On(side + "Hand").Loop(7, new Vector3(0f, 0.10f, 0f), Vector3.Down, 0.10f, 0.10f),
            fist = skin.Loop(7, new Vector3(0.01f * out_, -0.06f, 0f), Vector3.Down, 0.09f, 0.09f);
        skin.Wrap(wrist, fist).Close(fist, skin.At(0f, -0.1f, 0f));
    }

    /// <summary>Adds the shovel, which is as long as the stoker is tall.</summary>
    private static void Shovel(PaperSkin skin)
    {
        skin.Card = Wood;
        Corner[] grip = skin.Loop(5, new Vector3(0f, 0.28f, -0.05f), Vector3.Down, 0.035f, 0.035f),
            end = skin.Loop(5, new Vector3(0.02f, -0.82f, 0.05f), Vector3.Down, 0.035f, 0.035f);
        skin.Wrap(grip, end).Close(grip, skin.At(0f, 0.29f, -0.05f));
        skin.Card = Steel;
        // The blade's upper edge at -0.80 overlaps the end of the shaft at -0.82, so no gap shows.
        // Its corners are centred on x = 0.02, where the shaft ends.
        skin.Panel(0.03f, skin.At(-0.19f, -0.80f, 0.05f), skin.At(-0.20f, -1.18f, 0.10f), skin.At(0.02f, -1.30f, 0.12f),
            skin.At(0.24f, -1.18f, 0.10f), skin.At(0.23f, -0.80f, 0.05f));
    }

    /// <summary>Builds the stoker's mask: a coffee filter with two gauges.</summary>
    public static Card Mask()
    {
        var card = new Card { Fineness = 0.4f }.Shine(Filter).At(new Vector3(0f, 0.13f, 0.20f), Quaternion.Euler(104f, 0f, 0f))
            .Cone(12, 0.20f, 0.05f, 0f, 0.34f);
        foreach (var side in (float[])[-0.12f, 0.12f])
        {
            // Each layer lies further ahead than the one before, or it would be hidden. The dial's
            // radius of 0.08 leaves 0.03 of the brass disc visible as a rim.
            Ahead(card, side, 0.29f, 0.24f).Paint(Brass).Cutout(0.03f, RoundCards.Disc(12, 0.11f));
            Ahead(card, side, 0.29f, 0.265f).Paint(Dial).Cutout(0.01f, RoundCards.Disc(12, 0.08f));
            // The needle's tip is at (±0.048, 0.06), about 0.077 from the centre, so it just stays
            // within the dial.
            Ahead(card, side, 0.29f, 0.28f).Paint(Soot).Cutout(0f, new(-0.015f, -0.01f), new(side * 0.4f, 0.06f), new(0.015f, -0.01f));
        }

        return card.At(0f, 0f, 0f);
    }

    /// <summary>Builds the face behind the mask: small and white, with a black ring around the nose where the mask was.</summary>
    public static Card Face()
    {
        var card = new Card { Fineness = 0.4f };
        Ahead(card, 0f, 0.21f, 0.26f).Shine(Dial).Cutout(0.02f, RoundCards.Disc(18, 0.22f));
        // The black ring is what remains of this disc, 0.10 in radius, once the white one of 0.07
        // covers its middle. The small steps in depth keep the flat discs out of the same plane.
        Ahead(card, 0f, 0.17f, 0.275f).Paint(Soot).Cutout(0f, RoundCards.Disc(16, 0.10f));
        Ahead(card, 0f, 0.17f, 0.28f).Shine(Dial).Cutout(0f, RoundCards.Disc(16, 0.07f));
        Ahead(card, 0f, 0.17f, 0.30f).Paint(Glow).Cutout(0.02f, RoundCards.Disc(10, 0.035f));
        foreach (var side in (float[])[-0.1f, 0.1f])
            Ahead(card, side, 0.30f, 0.28f).Paint(Soot).Cutout(0f, RoundCards.Disc(10, 0.035f));
        return card.At(0f, 0f, 0f);
    }

    /// <summary>Sets the position of the next shapes, and makes them face the same way as the stoker.</summary>
    private static Card Ahead(Card card, float right, float up, float ahead) =>
        card.At(new Vector3(right, up, ahead), Quaternion.Euler(0f, 180f, 0f));
}
