using Engine;

namespace Vimbrel.Content;

/// <summary>Builds people who look like kettles. They work in the clockwork town and go out in the evening.</summary>
internal static class KettleBody
{
    /// <summary>Builds a sitting kettle person, optionally with steam above the spout.</summary>
    internal static Card Look(Palette palette, Color body, bool steams)
    {
        var card = Details(Belly(body), palette).Paint(palette.Gold).Cone(14, 0.44f, 0.34f, 1.15f, 1.24f).Paint(TownPaint.Signal);
        foreach (var x in (float[])[-0.24f, 0.24f])
            card.At(new Vector3(x, 0.74f, -0.76f), Quaternion.AngleAxis(x > 0f ? -120f : 120f, Vector3.Back))
                .Cutout(0.01f, new(-0.03f, -0.03f), new(0f, 0.13f), new(0.03f, -0.03f));
        for (var i = 0; steams && i < 3; i++)
            card.At(new Vector3(1.05f + i * 0.08f, 1.3f + i * 0.36f, -0.2f), Quaternion.Euler(14f, 0f, 0f)).Paint(TownPaint.Cream)
                .Ring(0.10f + i * 0.07f, 0.18f + i * 0.10f, 14);
        return card.At(0f, 0f, 0f);
    }

    internal static Card Belly(Color body) => new Card { Fineness = 0.4f }.Paint(body).Cone(14, 0.48f, 0.72f, 0.16f, 0.45f)
        .Paint(Color.Lerp(body, Color.White, 0.08f)).Cone(14, 0.72f, 0.66f, 0.45f, 0.85f).Cone(14, 0.66f, 0.40f, 0.85f, 1.15f)
        .Beam(new Vector3(0.6f, 0.6f, -0.1f), new Vector3(1.0f, 1.1f, -0.2f), 0.2f);

    internal static Card Details(Card card, Palette palette)
    {
        card.Paint(TownPaint.Soot).Block(-0.28f, 0f, 0f, 0.2f, 0.2f, 0.3f).Block(0.28f, 0f, 0f, 0.2f, 0.2f, 0.3f);
        foreach (var x in (float[])[-0.24f, 0.24f])
            card.At(x, 0.74f, -0.70f).Paint(palette.Gold).Cutout(0.1f, RoundCards.Disc(14, 0.19f)).At(x, 0.74f, -0.72f)
                .Paint(TownPaint.Cream).Cutout(0f, RoundCards.Disc(14, 0.15f));
        return card.At(0f, 0f, 0f);
    }
}
