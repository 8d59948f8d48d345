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
        foreach (var (x0, x1) in ((float, float)[])[(-6f, 2.9f), (6f, 11.6f), (14.4f, 54f)])
        {
            brick.Paint(p.Walls[0]).Box(new Vector3(x0, 0f, 16f), new Vector3(x1, 1.5f, 16.6f)).Paint(p.Walls[1])
                .Box(new Vector3(x0, 1.5f, 15.92f), new Vector3(x1, 1.66f, 16.7f));
            for (var x = x0 + 0.6f; x < x1 - 1f && x1 - x0 > 3f; x += 1.7f)
                brick.Shine(p.Window).Side(new(x, 0.5f, 15.98f), new(x, 1.0f, 15.98f), new(x + 0.3f, 1.2f, 15.98f),
                    new(x + 0.6f, 1.0f, 15.98f), new(x + 0.6f, 0.5f, 15.98f));
        }

        brick.Paint(p.Walls[1]).Box(new Vector3(2.9f, 1.3f, 16f), new Vector3(6f, 1.66f, 16.6f)).Paint(TownParts.Soot)
            .Side(new(3f, -1f, 16.4f), new(3f, 1.3f, 16.4f), new(6f, 1.3f, 16.4f), new(6f, -1f, 16.4f));
        station.Place("Back wall", brick, Vector3.Zero);
        var edge = new Card { Fineness = 2f }.Paint(TownParts.Cream);
        foreach (var (x0, x1, z) in ((float, float, float)[])[(8f, 38f, 3.85f), (8f, 21f, 7.02f), (8f, 21f, 9.85f), (7f, 38f, 13.02f),
            (30f, 38f, 7.02f)])
            edge.Box(new Vector3(x0, 0f, z), new Vector3(x1, 0.04f, z + 0.13f));
        station.Place("Edges", edge, Vector3.Zero);
    }

    /// <summary>A shelf for what nobody has come back for: umbrellas, a glove, half a guitar. One key is as long as an arm.</summary>
    public static void LostProperty(this Scenery station, Vector3 at)
    {
        var p = station.Palette;
        var shelf = new Card { Fineness = 0.5f }.Paint(p.Wood);
        foreach (var x in (float[])[-1.15f, 1.15f]) shelf.Block(x, 0f, 0f, 0.1f, 1.5f, 0.4f);
        foreach (var y in (float[])[0.1f, 0.75f, 1.4f]) shelf.Block(0f, y, 0f, 2.3f, 0.07f, 0.42f);
        shelf.Paint(TownParts.Cream).Block(0f, 1.5f, -0.16f, 1.5f, 0.36f, 0.05f).Paint(TownParts.Ink);
        // A question mark says it in every language.
        foreach (var x in (float[])[-0.45f, 0f, 0.45f])
            shelf.At(x, 1.68f, -0.2f).Cutout(0f, new(-0.09f, 0.03f), new(-0.09f, 0.12f), new(0.09f, 0.12f), new(0.09f, -0.04f),
                new(0.02f, -0.04f),
                new(0.02f, -0.09f), new(-0.03f, -0.09f), new(-0.03f, 0f), new(0.04f, 0f), new(0.04f, 0.07f), new(-0.04f, 0.07f),
                    new(-0.04f, 0.03f))
                .At(0f, 0f, 0f).Block(x, 1.54f, -0.2f, 0.05f, 0.04f, 0.01f);
        shelf.Paint(TownParts.Ink).Beam(new Vector3(-1f, 0.2f, -0.1f), new Vector3(-0.8f, 0.72f, 0f), 0.09f).Paint(p.Cloth)
            .Beam(new Vector3(-0.78f, 0.2f, -0.1f), new Vector3(-0.62f, 0.7f, 0f), 0.08f).Paint(TownParts.Verdigris)
            .Block(0.1f, 0.17f, 0f, 0.5f, 0.3f, 0.3f).Paint(p.Gold).Block(0.1f, 0.47f, 0f, 0.2f, 0.05f, 0.06f).Paint(p.Blossom)
            .At(0.8f, 0.17f, 0f).Cone(9, 0.24f, 0.24f, 0f, 0.03f).Cone(9, 0.15f, 0.13f, 0.03f, 0.26f).At(0f, 0f, 0f).Paint(p.Walls[1])
            .Block(-0.7f, 0.82f, 0f, 0.4f, 0.24f, 0.28f).Paint(TownParts.Signal).Block(0.75f, 0.82f, 0f, 0.3f, 0.4f, 0.2f);
        var thing = station.Place("Lost property", shelf, at);
        station.Solid(thing, new Vector3(-1.25f, 0f, -0.25f), new Vector3(1.25f, 1.5f, 0.25f));
        station.Light.Shade(at, 1.2f);
    }

    /// <summary>Cut from old tickets. They peck on "one", and are up and away when somebody comes.</summary>
    public static void Pigeons(this Scenery station, string name, Vector3 at, int count)
    {
        var chance = Scenery.ChanceOf("Pigeons", at);
        var flock = new SceneObject(name) { Transform = { Position = at, LocalScale = Vector3.One * 1.7f } };
        for (var i = 0; i < count; i++)
        {
            var paper = Color.Lerp(TownParts.Cream, i % 3 == 0 ? station.Palette.Blossom : TownParts.Verdigris, 0.05f + 0.12f * (i % 2));
            var card = new Card { Fineness = 0.3f }.Paint(paper)
                .Cutout(0.02f, new(-0.2f, 0.12f), new(-0.05f, 0.2f), new(0.07f, 0.2f), new(0.11f, 0.3f), new(0.18f, 0.3f),
                    new(0.26f, 0.25f),
                    new(0.18f, 0.22f), new(0.12f, 0.08f), new(-0.04f, 0.06f)).Paint(TownParts.Signal)
                .Block(0.02f, 0f, 0f, 0.015f, 0.07f, 0.015f).Block(0.06f, 0f, 0f, 0.015f, 0.07f, 0.015f).Paint(TownParts.Ink)
                .Block(0.15f, 0.25f, -0.02f, 0.025f, 0.025f, 0.01f);
            var bird = station.Place($"{name} {i + 1}", card, new Vector3(chance.Range(-0.8f, 0.8f), 0f, chance.Range(-0.35f, 0.35f)),
                chance.Value < 0.5f ? 0f : 180f, flock.Transform).Add<Nodding>();
            (bird.moment, bird.depth, bird.seconds) = (DialogueEvent.ClockworkMusicEvent_BigBeat, 0.07f, 0.3f + 0.1f * i);
        }

        var flies = new Moving(flock, new Vector3(3f, 9f, 2f), there: 0.9f, back: 1.6f)
            .Ease(QuenbyCore.Utility.Interpolation.QuadraticEaseIn, QuenbyCore.Utility.Interpolation.QuadraticEaseOut);
        var near = station.Place($"Near the {name}", at - new Vector3(1.7f, 0.5f, 1.2f), at + new Vector3(1.7f, 2f, 1.2f));
        near.Begins.Opens(flies);
        near.Ends.Closes(flies, 2.5f);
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
