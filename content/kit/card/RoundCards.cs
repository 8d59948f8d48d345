using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds round, flat shapes to a card mesh: gears, rings and discs.</summary>
public static class RoundCards
{
    public static Vector2[] Disc(int corners, float radius)
    {
        var disc = new Vector2[corners];
        for (var i = 0; i < corners; i++)
            disc[i] = new Vector2(MathF.Sin(i * MathF.Tau / corners), MathF.Cos(i * MathF.Tau / corners)) * radius;
        return disc;
    }

    /// <summary>Adds a horizontal gear whose upper face is at the card's current position.</summary>
    public static Card Gear(this Card card, Color color, Color rim, int teeth, float radius, float tooth, float thick)
    {
        var count = teeth * 4;
        Vector3 Edge(int i)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / count);
            var reach = i % 4 < 2 ? radius + tooth / 2f : radius - tooth / 2f;
            return new Vector3(sin * reach, 0f, cos * reach);
        }

        for (var i = 0; i < count; i++)
        {
            Vector3 a = Edge(i), b = Edge((i + 1) % count), down = Vector3.Down * thick;
            card.Paint(color).Side(Vector3.Zero, a, b).Paint(rim).Side(a, a + down, b + down, b);
        }

        return card;
    }

    /// <summary>Adds a flat horizontal ring, or the part of it between two angles in degrees.</summary>
    public static Card Ring(this Card card, float inner, float outer, int parts = 48, float from = 0f, float to = 360f)
    {
        for (var i = 0; i < parts; i++)
        {
            Vector3 At(int k)
            {
                var (sin, cos) = MathF.SinCos(Angles.ToRadians(from + (to - from) * k / parts));
                return new Vector3(sin, 0f, cos);
            }

            card.Side(At(i) * inner, At(i) * outer, At(i + 1) * outer, At(i + 1) * inner);
        }

        return card;
    }
}
