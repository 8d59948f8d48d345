using Engine;

namespace Vimbrel.Content;

/// <summary>Adds painted clock faces to a card mesh.</summary>
internal static class ClockFaces
{
    /// <summary>
    /// Adds a clock face with an hour hand, tilted towards the camera, because an upright circle would look squashed from above.
    /// </summary>
    public static Card Clock(this Card card, Vector3 at, float radius, float hour, Color rim)
    {
        var face = Views.Rotation;
        Card Layer(int layer, float degrees) =>
            card.At(at + face * Vector3.Back * (0.03f * layer), face * Quaternion.AngleAxis(degrees, Vector3.Back));
        Layer(0, 0f).Paint(rim).Cutout(0.12f, RoundCards.Disc(28, radius));
        Layer(1, 0f).Paint(new Color(1f, 0.97f, 0.86f)).Cutout(0.01f, RoundCards.Disc(28, radius * 0.86f));
        for (var i = 0; i < 12; i++)
            Layer(2, i * 30f).Paint(TownPaint.Ink).Cutout(0f, new(-0.03f * radius, radius * 0.66f), new(-0.03f * radius, radius * 0.80f),
                new(0.03f * radius, radius * 0.80f), new(0.03f * radius, radius * 0.66f));
        Layer(3, hour * 30f).Paint(TownPaint.Ink)
            .Cutout(0f, new(-0.07f * radius, -0.1f * radius), new(-0.04f * radius, radius * 0.46f), new(0.04f * radius, radius * 0.46f),
                new(0.07f * radius, -0.1f * radius));
        return card.At(0f, 0f, 0f);
    }
}
