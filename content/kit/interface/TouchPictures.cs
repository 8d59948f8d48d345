/*
 * Registers the pictures of touch buttons and interaction icons in a PictureSheet, each under a
 * name with a static lambda that draws it. Most lambdas start with Button, which lays down a
 * coloured disc, and then draw a symbol over it. Later shapes cover earlier ones, so the order of
 * calls matters. Drawing calls change the picture itself and also return it, so some code chains
 * them and some, such as the loops, ignores the result. Coordinates are centred on the button,
 * with y pointing up.
 */
using Engine;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Images of touch-screen buttons, and icons for the kinds of interaction.</summary>
internal static class TouchPictures
{
    public static void Add(PictureSheet sheet)
    {
        // The ring is partly transparent, so that whatever lies behind it stays visible.
        sheet.Add("Touch/Ring", static p => p.Paint(p.Disc(0f, 0f, 0.90f), Ink.WithAlpha(0.40f))
            .Line(p.Disc(0f, 0f, 0.87f), Cream.WithAlpha(0.85f), 0.06f));
        sheet.Add("Touch/Knob", static p => p.Layer(p.Disc(0f, 0f, 0.74f), Cream).Line(p.Disc(0f, 0f, 0.42f), Ink.WithAlpha(0.35f), 0.06f));
        // Sword draws upright, so Part turns it by 45 degrees to lie diagonally across the disc.
        sheet.Add("Touch/Attack", static p => Sword(Button(p, Red).Part(0f, 0f, 1f, -45f)));
        sheet.Add("Touch/Dodge", static p =>
        {
            Button(p, Blue);
            // Three chevrons that point right, with centres at x = -0.32, 0 and 0.32.
            for (var i = -1; i <= 1; i++)
                p.Line(p.Open(i * 0.32f - 0.14f, -0.28f, i * 0.32f + 0.14f, 0f, i * 0.32f - 0.14f, 0.28f), Cream, 0.13f);
        });
        sheet.Add("Touch/Pause", static p => Button(p, Slate).Paint(p.Bar(-0.30f, -0.36f, -0.08f, 0.36f, 0.06f), Cream)
            .Paint(p.Bar(0.08f, -0.36f, 0.30f, 0.36f, 0.06f), Cream));
        // The small bar starts at 0.18, below the body's upper edge at 0.24, so no gap shows. The
        // lens is at y = -0.06, halfway between the body's edges at -0.36 and 0.24.
        sheet.Add("Touch/PhotoBooth", static p => Button(p, Violet).Paint(p.Bar(-0.50f, -0.36f, 0.50f, 0.24f, 0.10f), Cream)
            .Paint(p.Bar(-0.18f, 0.18f, 0.18f, 0.38f, 0.06f), Cream).Paint(p.Disc(0f, -0.06f, 0.22f), Ink)
            .Paint(p.Disc(0f, -0.06f, 0.12f), Blue));
        sheet.Add("Touch/Inventory", static p => Bag(Button(p, Gold), isOpen: false));
        sheet.Add("Touch/InventoryOpen", static p => Bag(Button(p, Gold), isOpen: true));
        // The bag is shrunk to 0.82 and lowered by 0.16 to make room for the arrow above it.
        sheet.Add("Touch/InventoryCanUseItem", static p => Bag(Button(p, Green).Part(0f, -0.16f, 0.82f), isOpen: true)
            .Paint(ButtonPictures.Arrow(p, 0f, 0.46f, 0f, 1f, 0.20f), Gold));
        // The second Part call ends the shift and scaling used for the hand, so that the rays are
        // placed in the button's own coordinates.
        sheet.Add("Touch/UseInventoryItem", static p => Hand(Button(p, Green).Part(0f, -0.20f, 0.74f)).Part(0f, 0f, 1f)
            .Paint(p.Rays(0f, 0.50f, 5, 0.22f, 0.10f), Gold));
        sheet.Add("Touch/Tap", static p => Finger(Button(p, Slate)));
        sheet.Add("Touch/Accept", static p => Button(p, Green).Line(p.Open(-0.36f, -0.02f, -0.10f, -0.28f, 0.38f, 0.28f), Cream, 0.17f));
        sheet.Add("Touch/Close", static p => Button(p, Red).Line(p.Open(-0.28f, -0.28f, 0.28f, 0.28f), Cream, 0.17f)
            .Line(p.Open(-0.28f, 0.28f, 0.28f, -0.28f), Cream, 0.17f));
        sheet.Add("Touch/Left", static p => Button(p, Slate).Line(p.Open(0.14f, 0.34f, -0.20f, 0f, 0.14f, -0.34f), Cream, 0.17f));
        sheet.Add("Touch/Right", static p => Button(p, Slate).Line(p.Open(-0.14f, 0.34f, 0.20f, 0f, -0.14f, -0.34f), Cream, 0.17f));

        sheet.Add("Interaction/Generic", static p => Hand(Button(p, Green)));
        // The door is shifted right, so its left edge is at 0.08 - 0.30 = -0.22. That leaves space
        // for the three knocking strokes, which start at about -0.40.
        sheet.Add("Interaction/KnockOnDoor", static p => Door(Button(p, Green), 0.08f)
            .Line(p.Open(-0.40f, 0.22f, -0.52f, 0.30f), Gold, 0.08f).Line(p.Open(-0.42f, 0.02f, -0.58f, 0.02f), Gold, 0.08f)
            .Line(p.Open(-0.40f, -0.18f, -0.52f, -0.26f), Gold, 0.08f));
        sheet.Add("Interaction/PickUp", static p => Button(p, Green)
            .Line(p.Open(-0.46f, -0.10f, -0.46f, -0.42f, 0.46f, -0.42f, 0.46f, -0.10f), Cream, 0.12f)
            .Line(p.Open(0f, -0.20f, 0f, 0.20f), Gold, 0.16f).Paint(ButtonPictures.Arrow(p, 0f, 0.28f, 0f, 1f, 0.24f), Gold));
        // The handle starts on the lens's rim, about 0.34 from its centre, and is drawn first so
        // that the lens covers its end.
        sheet.Add("Interaction/Examine", static p => Button(p, Green).Line(p.Open(0.14f, -0.14f, 0.42f, -0.42f), Gold, 0.17f)
            .Paint(p.Disc(-0.10f, 0.10f, 0.34f), Blue).Line(p.Disc(-0.10f, 0.10f, 0.34f), Cream, 0.12f)
            .Line(p.Open(-0.24f, 0.12f, -0.12f, 0.24f), Cream, 0.07f));
        sheet.Add("Interaction/Talk", static p =>
        {
            // Both upper corners of the bubble's tail lie above the bar's lower edge at -0.22, so
            // the two shapes merge without a seam.
            Button(p, Green).Paint(p.Bar(-0.54f, -0.22f, 0.54f, 0.44f, 0.24f), Cream)
                .Paint(p.Polygon(-0.34f, -0.10f, -0.36f, -0.52f, 0.04f, -0.16f), Cream);
            for (var i = -1; i <= 1; i++) p.Paint(p.Disc(i * 0.27f, 0.11f, 0.085f), Ink);
        });
        sheet.Add("Interaction/PushPull", static p => Button(p, Green).Paint(p.Bar(-0.24f, -0.26f, 0.24f, 0.26f, 0.05f), Cream)
            .Line(p.Open(-0.12f, -0.14f, 0.12f, 0.14f), Wood, 0.07f).Line(p.Open(-0.12f, 0.14f, 0.12f, -0.14f), Wood, 0.07f)
            .Paint(ButtonPictures.Arrow(p, -0.50f, 0f, -1f, 0f, 0.15f), Gold)
            .Paint(ButtonPictures.Arrow(p, 0.50f, 0f, 1f, 0f, 0.15f), Gold));
        sheet.Add("Interaction/Kick", static p => Button(p, Green)
            .Paint(p.Polygon(-0.40f, 0.48f, -0.06f, 0.48f, -0.04f, 0.06f, 0.24f, -0.04f, 0.38f, -0.18f, 0.38f, -0.32f, -0.40f, -0.32f),
                Cream).Paint(p.Bar(-0.42f, -0.44f, 0.40f, -0.32f, 0.03f), Wood)
            .Line(p.Open(0.38f, 0.14f, 0.54f, 0.24f), Gold, 0.08f).Line(p.Open(0.24f, 0.26f, 0.32f, 0.42f), Gold, 0.08f));
        // The door moves left and spans -0.48 to 0.12. The arrow's shaft starts inside it at 0 and
        // is drawn later, so it seems to come out of the doorway.
        sheet.Add("Interaction/ExitArea", static p => Door(Button(p, Green), -0.18f).Line(p.Open(0f, 0f, 0.36f, 0f), Gold, 0.15f)
            .Paint(ButtonPictures.Arrow(p, 0.42f, 0f, 1f, 0f, 0.20f), Gold));
    }

    /// <summary>Draws a sword that points upwards.</summary>
    public static PaperPicture Sword(PaperPicture p) => p
        .Paint(p.Polygon(-0.10f, -0.16f, -0.12f, 0.48f, 0f, 0.68f, 0.12f, 0.48f, 0.10f, -0.16f), Cream)
        .Paint(p.Polygon(0f, -0.16f, 0f, 0.68f, 0.12f, 0.48f, 0.10f, -0.16f), Tin)
        .Line(p.Open(-0.26f, -0.20f, 0.26f, -0.20f), Gold, 0.12f).Line(p.Open(0f, -0.28f, 0f, -0.46f), Cream, 0.12f)
        .Paint(p.Disc(0f, -0.56f, 0.10f), Gold);

    /// <summary>
    /// Symbols should stay within the disc's radius of 0.86, or they stick out over its edge.
    /// </summary>
    private static PaperPicture Button(PaperPicture p, Color color) => p.Layer(p.Disc(0f, 0f, 0.86f), color);

    /// <summary>
    /// The x parameter moves the whole door. The frame shows by 0.10 at the sides and the top, but
    /// not at the bottom, where both bars end at -0.48.
    /// </summary>
    private static PaperPicture Door(PaperPicture p, float x) =>
        p.Paint(p.Bar(x - 0.30f, -0.48f, x + 0.30f, 0.50f, 0.12f), Cream).Paint(p.Bar(x - 0.20f, -0.48f, x + 0.20f, 0.40f, 0.08f), Wood)
            .Paint(p.Disc(x - 0.10f, -0.04f, 0.05f), Gold);

    /// <summary>
    /// The handle comes first, so that the body hides its ends: when closed, they are at y = 0.16,
    /// below the body's upper edge at 0.26. The clasp sits on the red flap when closed, and lower
    /// down, on the body, when open.
    /// </summary>
    private static PaperPicture Bag(PaperPicture p, bool isOpen) => p
        .Line(isOpen ? p.Open(-0.36f, 0.16f, -0.48f, -0.06f) : p.Open(-0.20f, 0.16f, -0.16f, 0.44f, 0.16f, 0.44f, 0.20f, 0.16f), Wood,
            0.09f).Paint(p.Round(-0.42f, 0.26f, 0.42f, 0.26f, 0.60f, -0.50f, 0f, -0.62f, -0.60f, -0.50f), Cream)
        .Paint(isOpen ? p.Round(-0.42f, 0.30f, 0.42f, 0.30f, 0.36f, 0.06f, -0.36f, 0.06f)
            : p.Round(-0.46f, 0.30f, 0.46f, 0.30f, 0.30f, -0.22f, -0.30f, -0.22f), isOpen ? Ink : Red)
            .Paint(p.Disc(0f, isOpen ? -0.20f : -0.12f, 0.07f), Gold);

    private static PaperPicture Hand(PaperPicture p)
    {
        // Finger bases are 0.16 apart but tips 0.19, so the fingers spread. The middle two reach
        // 0.44 instead of 0.32.
        for (var i = 0; i < 4; i++)
            p.Line(p.Open(-0.23f + i * 0.16f, -0.10f, -0.27f + i * 0.19f, 0.32f + (i is 1 or 2 ? 0.12f : 0f)), Cream, 0.14f);
        // The palm is painted last and reaches up to y = 0, so it hides the lower ends of the
        // fingers, at -0.10, and of the thumb.
        return p.Line(p.Open(-0.20f, -0.26f, -0.46f, 0.02f), Cream, 0.14f).Paint(p.Bar(-0.30f, -0.50f, 0.32f, 0f, 0.14f), Cream);
    }

    /// <summary>
    /// The fingertip ends at the centre of the gold circle, which marks the touched spot. The
    /// hand's shape then covers the finger's lower end.
    /// </summary>
    private static PaperPicture Finger(PaperPicture p) => p
        .Line(p.Disc(-0.10f, 0.34f, 0.26f), Gold, 0.07f).Line(p.Open(-0.10f, 0.34f, -0.10f, -0.20f), Cream, 0.17f)
        .Paint(p.Round(-0.28f, -0.02f, 0.44f, 0.04f, 0.44f, -0.52f, 0f, -0.64f, -0.34f, -0.46f), Cream)
        .Line(p.Open(-0.20f, -0.30f, -0.36f, -0.08f), Cream, 0.13f);
}
