using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>What only the station has.</summary>
public static class StationParts
{
    /// <summary>The long front at the back: a tunnel, a gate, a clock that shows five to six, and a chimney with somebody on it.</summary>
    public static void StationFront(this Scenery station)
    {
        var p = station.Palette;
        station.Backdrop(new Vector3(16f, 0f, 60f));
        station.TownBehind(-14f, 52f, 17f, 1.0f, 19.5f, 0.95f);
        var brick = new Card { Fineness = 0.7f };
        foreach (var (x0, x1) in ((float, float)[])[(-6f, 2.9f), (6f, 11.6f), (14.4f, 37f)])
        {
            brick.Paint(p.Walls[0]).Box(new Vector3(x0, 0f, 16f), new Vector3(x1, 1.5f, 16.6f)).Paint(p.Walls[1])
                .Box(new Vector3(x0, 1.5f, 15.92f), new Vector3(x1, 1.66f, 16.7f));
            for (var x = x0 + 0.6f; x < x1 - 1f && x1 - x0 > 3f; x += 1.7f)
                brick.Shine(p.Window).Side(new(x, 0.5f, 15.98f), new(x, 1.0f, 15.98f), new(x + 0.3f, 1.2f, 15.98f),
                    new(x + 0.6f, 1.0f, 15.98f), new(x + 0.6f, 0.5f, 15.98f));
        }

        brick.Paint(p.Walls[1]).Box(new Vector3(2.9f, 1.3f, 16f), new Vector3(6f, 1.66f, 16.6f)).Paint(TownParts.Soot)
            .Side(new(3f, -1f, 16.4f), new(3f, 1.3f, 16.4f), new(6f, 1.3f, 16.4f), new(6f, -1f, 16.4f));
        brick.Clock(new Vector3(17.5f, 1.5f, 15.85f), 0.95f, 5.92f, 55f, p.Gold);
        station.Place("Back wall", brick, Vector3.Zero);
        var edge = new Card { Fineness = 2f }.Paint(TownParts.Cream);
        foreach (var (x0, x1, z) in ((float, float, float)[])[(8f, 38f, 3.85f), (8f, 21f, 7.02f), (8f, 21f, 9.85f), (7f, 38f, 13.02f),
            (30f, 38f, 7.02f)])
            edge.Box(new Vector3(x0, 0f, z), new Vector3(x1, 0.04f, z + 0.13f));
        station.Place("Edges", edge, Vector3.Zero);
    }

    /// <summary>A timetable, folded once. It falls and unfolds over the ditch before it, and is a bridge for good.</summary>
    public static Moving Timetable(this Scenery station, string name, Vector3 foot, float degrees, float length)
    {
        const float width = 1.8f;
        var card = new Card { Fineness = 0.6f }.Paint(TownParts.Cream)
            .Box(new Vector3(-width / 2f, -0.06f, 0f), new Vector3(width / 2f, 0.01f, length)).Paint(TownParts.Ink);
        for (var i = 0; i < 8; i++)
            card.Box(new Vector3(-0.7f, 0.01f, 0.3f + i * 0.32f), new Vector3(0.7f - 0.22f * (i % 3), 0.016f, 0.38f + i * 0.32f));
        return station.Drawbridge(name, foot, degrees, length, width, card);
    }

    /// <summary>A protractor as wide as the hall, inlaid in every platform.</summary>
    public static void Protractor(this Scenery station, Vector3 middle, params (float Left, float Right, float Near, float Far)[] platforms)
    {
        var card = new Card { Fineness = 2f }.Paint(Color.Lerp(TownParts.Ink, station.Palette.Path, 0.25f));
        void Line(Vector3 a, Vector3 b, float thick)
        {
            foreach (var (x0, x1, z0, z1) in platforms)
            {
                // The part of the line that lies on this platform.
                float low = 0f, high = 1f;
                foreach (var (from, way, least, most) in ((float, float, float, float)[])[(a.x, b.x - a.x, x0, x1),
                    (a.z, b.z - a.z, z0 + 0.1f, z1 - 0.1f)])
                {
                    if (MathF.Abs(way) < 1e-5f)
                    {
                        if (from < least || from > most) high = -1f;
                        continue;
                    }

                    float s = (least - from) / way, t = (most - from) / way;
                    (low, high) = (Math.Max(low, Math.Min(s, t)), Math.Min(high, Math.Max(s, t)));
                }

                if (high - low < 0.001f) continue;
                Vector3 p = Vector3.Lerp(a, b, low), q = Vector3.Lerp(a, b, high),
                    side = new Vector3((q - p).Normalized.z, 0f, -(q - p).Normalized.x) * (thick / 2f);
                card.Side(p - side, q - side, q + side, p + side);
            }
        }

        Vector3 At(float degrees, float reach) =>
            middle + new Vector3(MathF.Cos(Angles.ToRadians(degrees)), 0f, MathF.Sin(Angles.ToRadians(degrees))) * reach;
        for (var d = 0; d < 180; d += 3)
        {
            foreach (var (reach, thick) in ((float, float)[])[(14.8f, 0.16f), (11.6f, 0.09f), (4f, 0.09f)])
                Line(At(d, reach), At(d + 3, reach), thick);
            Line(At(d, d % 15 == 0 ? 12.6f : d % 2 == 0 ? 13.8f : 14.2f), At(d, 14.8f), d % 15 == 0 ? 0.14f : 0.07f);
            if (d % 30 == 0) Line(At(d, 4f), At(d, 11.6f), 0.07f);
        }

        station.Place("Protractor", card, Vector3.Zero);
    }
}
