using System;
using System.Globalization;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>Builds the props of the station.</summary>
public static class StationParts
{
    /// <summary>Adds the back wall of the station, with a tunnel, a gate, and the town with its chimney behind it.</summary>
    public static void StationFront(this Scenery station)
    {
        var p = station.Palette;
        station.Backdrop(new Vector3(16f, 0f, 60f));
        station.TownBehind(-14f, 52f, 17f, 1.0f, 19.5f, 0.95f);
        var brick = new Card { Fineness = 0.7f };
        foreach (var (x0, x1) in ((float, float)[])[(-8f, 2.2f), (6.8f, 11.6f), (14.4f, 54f)])
        {
            brick.Paint(p.Walls[0]).Box(new Vector3(x0, 0f, 16f), new Vector3(x1, 1.5f, 16.6f)).Paint(p.Walls[1])
                .Box(new Vector3(x0, 1.5f, 15.92f), new Vector3(x1, 1.66f, 16.7f));
            for (var x = x0 + 0.6f; x < x1 - 1f && x1 - x0 > 3f; x += 1.7f)
                brick.Shine(p.Window).Side(new(x, 0.5f, 15.98f), new(x, 1.0f, 15.98f), new(x + 0.3f, 1.2f, 15.98f),
                    new(x + 0.6f, 1.0f, 15.98f), new(x + 0.6f, 0.5f, 15.98f));
        }

        // The tunnel leads steeply downwards, so that the tall wind-up man fits into it.
        foreach (var x in (float[])[2.2f, 6.3f])
            brick.Paint(p.Walls[0]).Box(new Vector3(x, -1f, 15.8f), new Vector3(x + 0.5f, 2.7f, 16.7f));
        brick.Paint(p.Walls[1]).Box(new Vector3(2f, 2.3f, 15.7f), new Vector3(7f, 2.7f, 16.7f)).Paint(p.Roofs[0])
            .At(0f, 0f, 15.7f).Cutout(1f, new(1.9f, 2.7f), new(4.5f, 3.5f), new(7.1f, 2.7f)).At(0f, 0f, 0f).Paint(TownPaint.Soot)
            .Side(new(2.7f, -4f, 16.4f), new(2.7f, 2.3f, 16.4f), new(6.3f, 2.3f, 16.4f), new(6.3f, -4f, 16.4f))
            .Side(new(2.7f, -1f, 14.2f), new(2.7f, -2.4f, 16.5f), new(6.3f, -2.4f, 16.5f), new(6.3f, -1f, 14.2f));
        Arches(brick);
        station.Place("Back wall", brick, Vector3.Zero);
        var edge = new Card { Fineness = 2f }.Paint(TownPaint.Cream);
        foreach (var (x0, x1, z) in ((float, float, float)[])[(8f, 50f, 3.85f), (8f, 21f, 7.02f), (8f, 21f, 9.85f), (7f, 50f, 13.02f),
            (30f, 50f, 7.02f), (30f, 50f, 9.85f)])
            edge.Box(new Vector3(x0, 0f, z), new Vector3(x1, 0.04f, z + 0.13f));
        station.Place("Edges", edge, Vector3.Zero);
    }

    /// <summary>Adds dark luggage at the front edge of the level, low enough not to hide the level.</summary>
    public static void Luggage(this Scenery station)
    {
        var chance = new RandomSource(5);
        var card = new Card { Fineness = 1f };
        Color[] hides = [TownPaint.Ink, new(0.32f, 0.20f, 0.26f), new(0.16f, 0.30f, 0.34f)];
        for (var x = -8f; x < 46f;)
        {
            // Each heap of luggage is followed by a gap through which the ground is visible.
            var heap = chance.Range(2, 5);
            for (var i = 0; i < heap; i++)
            {
                float wide = chance.Range(0.8f, 1.5f), high = chance.Range(0.45f, 0.8f), z = -2.6f + chance.Range(0f, 0.4f);
                Trunk(x + wide / 2f, 0f, z, wide, high);
                if (chance.Value < 0.5f) Trunk(x + wide / 2f, high, z, wide * chance.Range(0.55f, 0.85f), chance.Range(0.25f, 0.45f));
                else if (chance.Value < 0.5f)
                    card.Paint(hides[chance.Range(0, 3)]).At(x + wide / 2f, high, z).Cone(12, 0.3f, 0.3f, 0f, 0.26f)
                        .Paint(TownPaint.Signal).Cone(12, 0.32f, 0.32f, 0.26f, 0.32f).At(0f, 0f, 0f);
                x += wide + 0.08f;
            }

            x += chance.Range(1.6f, 3.4f);
        }

        station.Place("Luggage", card, Vector3.Zero);

        void Trunk(float x, float y, float z, float wide, float high)
        {
            var hide = hides[chance.Range(0, 3)];
            card.Paint(hide).Block(x, y, z, wide, high, 0.6f).Paint(Color.Lerp(hide, station.Palette.Gold, 0.35f));
            foreach (var side in (float[])[-0.3f, 0.3f]) card.Block(x + side * wide, y, z - 0.02f, 0.07f, high + 0.01f, 0.6f);
            card.Block(x, y + high, z, 0.26f, 0.06f, 0.06f);
        }
    }

    /// <summary>Adds an old steam engine, which now serves as a flower bed.</summary>
    public static void OldEngine(this Scenery station, Vector3 at)
    {
        var p = station.Palette;
        var chance = new RandomSource(3);
        Color green = new(0.16f, 0.42f, 0.42f), iron = new(0.20f, 0.20f, 0.30f);
        var lying = Quaternion.AngleAxis(-90f, Vector3.Forward);
        var card = new Card { Fineness = 0.6f }.Paint(iron).Block(0f, 0.22f, 0f, 3.5f, 0.2f, 1f).Paint(green)
            .At(new Vector3(-1.5f, 0.86f, 0f), lying).Cone(14, 0.46f, 0.46f, 0f, 2f).Paint(p.Gold);
        foreach (var x in (float[])[-1.2f, -0.5f, 0.2f]) card.At(new Vector3(x, 0.86f, 0f), lying).Cone(14, 0.48f, 0.48f, 0f, 0.08f);
        card.At(0f, 0f, 0f).Paint(green).Block(1.05f, 0.4f, 0f, 1.1f, 1.25f, 1f).Paint(Color.Lerp(green, Color.White, 0.2f))
            .Block(1.05f, 1.65f, 0f, 1.4f, 0.1f, 1.3f).Shine(p.Window).Block(1.05f, 1.0f, -0.5f, 0.6f, 0.42f, 0.02f)
            .Paint(iron).At(-1.15f, 1.25f, 0f).Cone(10, 0.14f, 0.26f, 0f, 0.5f).At(-0.4f, 1.28f, 0f).Cone(10, 0.2f, 0.12f, 0f, 0.24f);
        foreach (var x in (float[])[-1.1f, -0.3f, 0.9f])
            card.At(x, 0.34f, -0.56f).Paint(iron).Cutout(0.08f, RoundCards.Disc(16, 0.34f)).At(x, 0.34f, -0.58f).Paint(p.Gold)
                .Cutout(0f, RoundCards.Disc(12, 0.1f));
        // Plants that grow in the old engine's funnel and wherever rainwater collects.
        foreach (var (x, y, z, count) in ((float, float, float, int)[])[(-1.15f, 1.72f, 0f, 7), (1.05f, 1.74f, 0f, 9), (-2f, 0f, -0.6f, 6),
            (1.9f, 0f, -0.5f, 6)])
            for (var i = 0; i < count; i++)
            {
                float wide = count > 8 ? 0.6f : 0.28f, tall = chance.Range(0.14f, 0.36f);
                card.At(x + chance.Range(-wide, wide), y, z + chance.Range(-0.2f, 0.2f)).Paint(p.Leaves).Cone(5, 0.1f, 0f, 0f, tall)
                    .Paint(i % 3 == 0 ? p.Blossom : TownPaint.Cream).Cone(6, 0.04f, 0.1f, tall, tall + 0.08f);
            }

        station.Place("Old engine", card.At(0f, 0f, 0f), at);
        station.Light.Shade(at, 2.4f);
    }

    /// <summary>Adds several arches, one behind the other, with a light at the end of the tunnel.</summary>
    private static void Arches(Card wall)
    {
        const int stones = 9;
        for (var arch = 0; arch < 4; arch++)
        {
            float inner = 1.5f - arch * 0.36f, outer = inner + 0.2f, foot = -0.1f - arch * 0.1f, z = 16.38f - arch * 0.01f;
            for (var i = 0; i < stones; i++)
            {
                Vector3 At(float share, float reach) => new(4.5f - MathF.Cos(share * MathF.PI) * reach,
                    foot + MathF.Sin(share * MathF.PI) * reach * 1.25f, z);
                float from = i / (float)stones, to = (i + 0.92f) / stones;
                wall.Paint(Color.Lerp(new Color(0.52f, 0.36f, 0.36f), TownPaint.Soot, arch * 0.26f + i % 2 * 0.1f))
                    .Side(At(from, inner), At(from, outer), At(to, outer), At(to, inner));
            }

            var tone = Color.Lerp(new Color(0.42f, 0.30f, 0.34f), TownPaint.Soot, arch * 0.26f);
            foreach (var x in (float[])[4.5f - outer, 4.5f + inner])
                wall.Paint(tone).Side(new(x, -2.6f, z), new(x, foot, z), new(x + 0.2f, foot, z), new(x + 0.2f, -2.6f, z));
        }

        wall.Shine(new Color(0.84f, 0.42f, 0.16f)).At(4.5f, -0.35f, 16.3f).Cutout(0f, RoundCards.Disc(14, 0.12f)).At(0f, 0f, 0f);
    }

    /// <summary>Adds the ticket hall: lit windows below awnings, and a saw-tooth roof.</summary>
    public static void TicketHall(this Scenery station, Vector3 low, Vector3 high)
    {
        const float tooth = 1.58f;
        var p = station.Palette;
        var card = new Card { Fineness = 0.7f }.Paint(p.Walls[1]).Box(low, high).Paint(p.Walls[0])
            .Box(low + Vector3.Back * 0.06f, new Vector3(high.x, 0.28f, high.z));
        for (var x = low.x; x < high.x - 0.1f; x += tooth)
        {
            float right = x + tooth, near = low.z - 0.12f, ridge = high.y + 0.46f;
            card.Paint(Color.Lerp(p.Roofs[0], p.Sky[1], 0.18f))
                .Side(new(x, high.y, near), new(x, high.y, high.z), new(right, ridge, high.z), new(right, ridge, near))
                .Paint(Color.Lerp(p.Roofs[0], TownPaint.Ink, 0.4f));
            // Rows of roof tiles, and a lit skylight, on the ticket hall.
            for (var row = 1; row < 6; row++)
            {
                var z = near + row * (high.z - near) / 6f;
                card.Side(new(x, high.y + 0.012f, z), new(x, high.y + 0.012f, z + 0.05f), new(right, ridge + 0.012f, z + 0.05f),
                    new(right, ridge + 0.012f, z));
            }

            Vector3 On(float across, float z) => new(x + across * tooth, high.y + across * 0.46f + 0.02f, z);
            for (var pane = 0; pane < 2 && (int)MathF.Round((x - low.x) / tooth) % 2 == 0; pane++)
                card.Shine(p.Window).Side(On(0.24f, 5.3f + pane * 0.56f), On(0.24f, 5.8f + pane * 0.56f), On(0.76f, 5.8f + pane * 0.56f),
                    On(0.76f, 5.3f + pane * 0.56f));
            card.Paint(p.Roofs[1]).Side(new(x, high.y, near), new(right, ridge, near), new(right, high.y, near));
        }

        for (var x = high.x - 0.9f; x > low.x; x -= 2f * tooth)
        {
            float front = low.z - 0.01f, left = x - 0.62f, right = x + 0.62f;
            card.Shine(p.Window).Side(new(left, 0.42f, front), new(left, 1f, front), new(right, 1f, front), new(right, 0.42f, front))
                .Paint(p.Wood).Box(new Vector3(left - 0.1f, 0.36f, front - 0.2f), new Vector3(right + 0.1f, 0.42f, front));
            for (var i = 0; i < 6; i++)
            {
                float a = left - 0.08f + i * 0.235f, b = a + 0.235f;
                card.Paint(i % 2 == 0 ? p.Cloth : TownPaint.Cream)
                    .Side(new(a, 1.08f, front - 0.22f), new(a, 1.26f, front), new(b, 1.26f, front), new(b, 1.08f, front - 0.22f));
            }

            station.Light.Lamp(new Vector3(x, 0.8f, front - 0.5f), 2.2f, p.Lamp, 1.1f);
        }

        station.Place("Ticket hall", card, Vector3.Zero);
    }

    /// <summary>
    /// Adds the shelf of the lost property office, with umbrellas, a glove and half a guitar. The wind-up man's key lies in front of it.
    /// </summary>
    public static void LostProperty(this Scenery station, Vector3 at)
    {
        var p = station.Palette;
        var shelf = new Card { Fineness = 0.5f }.Paint(p.Wood);
        foreach (var x in (float[])[-1.15f, 1.15f]) shelf.Block(x, 0f, 0f, 0.1f, 1.5f, 0.4f);
        foreach (var y in (float[])[0.1f, 0.75f, 1.4f]) shelf.Block(0f, y, 0f, 2.3f, 0.07f, 0.42f);
        shelf.Paint(TownPaint.Cream).Block(0f, 1.5f, -0.16f, 1.5f, 0.36f, 0.05f).Paint(TownPaint.Ink);
        // The sign shows question marks, which need no translation.
        foreach (var x in (float[])[-0.45f, 0f, 0.45f])
            shelf.At(x, 1.68f, -0.2f).Cutout(0f, new(-0.09f, 0.03f), new(-0.09f, 0.12f), new(0.09f, 0.12f), new(0.09f, -0.04f),
                new(0.02f, -0.04f),
                new(0.02f, -0.09f), new(-0.03f, -0.09f), new(-0.03f, 0f), new(0.04f, 0f), new(0.04f, 0.07f), new(-0.04f, 0.07f),
                    new(-0.04f, 0.03f))
                .At(0f, 0f, 0f).Block(x, 1.54f, -0.2f, 0.05f, 0.04f, 0.01f);
        shelf.Paint(TownPaint.Ink).Beam(new Vector3(-1f, 0.2f, -0.1f), new Vector3(-0.8f, 0.72f, 0f), 0.09f).Paint(p.Cloth)
            .Beam(new Vector3(-0.78f, 0.2f, -0.1f), new Vector3(-0.62f, 0.7f, 0f), 0.08f).Paint(TownPaint.Verdigris)
            .Block(0.1f, 0.17f, 0f, 0.5f, 0.3f, 0.3f).Paint(p.Gold).Block(0.1f, 0.47f, 0f, 0.2f, 0.05f, 0.06f).Paint(p.Blossom)
            .At(0.8f, 0.17f, 0f).Cone(9, 0.24f, 0.24f, 0f, 0.03f).Cone(9, 0.15f, 0.13f, 0.03f, 0.26f).At(0f, 0f, 0f).Paint(p.Walls[1])
            .Block(-0.7f, 0.82f, 0f, 0.4f, 0.24f, 0.28f).Paint(TownPaint.Signal).Block(0.75f, 0.82f, 0f, 0.3f, 0.4f, 0.2f);
        var thing = station.Place("Lost property", shelf, at);
        station.Solid(thing, new Vector3(-1.25f, 0f, -0.25f), new Vector3(1.25f, 1.5f, 0.25f));
        station.Light.Shade(at, 1.2f);
    }

    /// <summary>
    /// Adds pigeons folded from old tickets. They peck on the first beat of each bar and fly away when the hero comes near.
    /// </summary>
    public static void Pigeons(this Scenery station, string name, Vector3 at, int count)
    {
        var chance = Scenery.ChanceOf("Pigeons", at);
        var flock = new SceneObject(name) { Transform = { Position = at, LocalScale = Vector3.One * 1.7f } };
        for (var i = 0; i < count; i++)
        {
            var paper = Color.Lerp(TownPaint.Cream, i % 3 == 0 ? station.Palette.Blossom : TownPaint.Verdigris, 0.05f + 0.12f * (i % 2));
            var card = new Card { Fineness = 0.3f }.Paint(paper)
                .Cutout(0.02f, new(-0.2f, 0.12f), new(-0.05f, 0.2f), new(0.07f, 0.2f), new(0.11f, 0.3f), new(0.18f, 0.3f),
                    new(0.26f, 0.25f),
                    new(0.18f, 0.22f), new(0.12f, 0.08f), new(-0.04f, 0.06f)).Paint(TownPaint.Signal)
                .Block(0.02f, 0f, 0f, 0.015f, 0.07f, 0.015f).Block(0.06f, 0f, 0f, 0.015f, 0.07f, 0.015f).Paint(TownPaint.Ink)
                .Block(0.15f, 0.25f, -0.02f, 0.025f, 0.025f, 0.01f);
            var bird = station.Place($"{name} {i + 1}", card, new Vector3(chance.Range(-0.8f, 0.8f), 0f, chance.Range(-0.35f, 0.35f)),
                chance.Value < 0.5f ? 0f : 180f, flock.Transform).Add<Nodding>();
            bird.moment = DialogueEvent.ClockworkMusicEvent_BigBeat;
            bird.depth = 0.07f;
            bird.seconds = 0.3f + 0.1f * i;
        }

        var flies = new Moving(flock, new Vector3(3f, 9f, 2f), there: 0.9f, back: 1.6f)
            .Ease(Interpolation.QuadraticEaseIn, Interpolation.QuadraticEaseOut);
        var near = station.Area($"Near the {name}", at - new Vector3(1.7f, 0.5f, 1.2f), at + new Vector3(1.7f, 2f, 1.2f));
        near.Holds(flies, lingers: 2.5f);
    }

    /// <summary>Adds boards at both edges of a ditch, which show that the wind-up man's hat between them can be walked on.</summary>
    public static void Lips(this Scenery station, string name, Vector3 middle, float length)
    {
        const float wide = 0.8f, over = 0.3f, back = 0.55f;
        var card = new Card { Fineness = 0.4f };
        foreach (var side in (float[])[-1f, 1f])
        {
            float edge = side * length / 2f, near = MathF.Min(edge - side * over, edge + side * back), far = near + over + back;
            card.Paint(station.Palette.Gold).Box(new Vector3(-wide - 0.06f, 0.02f, near), new Vector3(wide + 0.06f, 0.045f, far));
            for (var i = 0; i < 4; i++)
                card.Paint(Color.Lerp(station.Palette.Wood, station.Palette.Path, 0.3f + 0.15f * (i % 2)))
                    .Box(new Vector3(-wide + i * 0.4f + 0.02f, 0.04f, near + 0.06f),
                        new Vector3(-wide + i * 0.4f + 0.38f, 0.05f, far - 0.06f));
        }

        station.Place(name, card, middle);
    }

    /// <summary>
    /// Adds a large folded timetable. The returned movement makes it fall over and unfold across the ditch, where it stays as a bridge.
    /// </summary>
    public static Moving Timetable(this Scenery station, string name, Vector3 foot, float degrees, float length)
    {
        const float wide = 0.9f, thick = 0.05f;
        var half = length / 2f;
        var falls = station.Drawbridge(name, foot, degrees, length, wide * 2f, Page(0));
        // While the timetable is folded, the second page lies face down on the first one, so the back of the second page is painted, too.
        var second = Page(1).Paint(TownPaint.Cream);
        Below(second, -thick, 0f, half, wide);
        second.Paint(TownPaint.Signal);
        Below(second, -thick - 0.005f, 0.14f, 0.3f, 0.7f);
        second.Paint(TownPaint.Ink);
        for (var i = 0; i < 3; i++) Below(second, -thick - 0.005f, 0.5f + i * 0.3f, 0.58f + i * 0.3f, 0.7f);
        var page = station.Place(name + " page", second, new Vector3(0f, 0.02f, half), 0f, falls.Transform);
        page.Transform.LocalRotation = Quaternion.Euler(-176f, 0f, 0f);
        falls.Opened.Opens(new Moving(page, Vector3.Down * 0.02f, new Vector3(176f, 0f, 0f), 0.5f)
            .Ease(Interpolation.BounceEaseOut));
        return falls;

        static void Below(Card card, float y, float near, float far, float wide) =>
            card.Side(new(-wide, y, near), new(wide, y, near), new(wide, y, far), new(-wide, y, far));

        Card Page(int number)
        {
            var card = new Card { Fineness = 0.6f }.Paint(TownPaint.Cream)
                .Box(new Vector3(-wide, -thick, 0f), new Vector3(wide, 0.01f, half)).Paint(TownPaint.Ink);
            for (var i = 0; i < 4; i++)
                card.Box(new Vector3(-0.7f, 0.01f, 0.2f + i * 0.32f),
                    new Vector3(0.7f - 0.22f * ((i + number) % 3), 0.016f, 0.28f + i * 0.32f));
            return card;
        }
    }

    /// <summary>Adds a giant protractor, which is drawn on the floors of all platforms.</summary>
    public static void Protractor(this Scenery station, Vector3 middle, params (float Left, float Right, float Near, float Far)[] platforms)
    {
        var card = new Card { Fineness = 2f }.Paint(Color.Lerp(TownPaint.Ink, station.Palette.Path, 0.25f));
        void Line(Vector3 a, Vector3 b, float thick)
        {
            foreach (var (x0, x1, z0, z1) in platforms)
            {
                // Clips the line of the protractor to the area of each platform.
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

        foreach (var degrees in (int[])[80, 90, 100])
        {
            var text = degrees.ToString(CultureInfo.InvariantCulture);
            for (var i = 0; i < text.Length; i++)
                card.At(At(180 - degrees, 12.55f) + Vector3.Right * ((i - text.Length / 2f) * 0.42f), Quaternion.Identity)
                    .Digit(text[i] - '0');
        }

        station.Place("Protractor", card.At(0f, 0f, 0f), Vector3.Zero);
    }

    /// <summary>Draws a number in straight strokes, as on a digital display.</summary>
    private static void Digit(this Card card, int number)
    {
        const float wide = 0.26f, high = 0.5f, stroke = 0.07f;
        // The seven strokes from which all digits are made: clockwise from the top, then the middle one.
        (float X, float Z, bool Lies)[] strokes = [(0f, high, true), (wide, high / 2f, false), (wide, 0f, false), (0f, 0f, true),
            (0f, 0f, false), (0f, high / 2f, false), (0f, high / 2f, true)];
        int[] shown = [0x3F, 0x06, 0x5B, 0x4F, 0x66, 0x6D, 0x7D, 0x07, 0x7F, 0x6F];
        for (var i = 0; i < strokes.Length; i++)
        {
            if ((shown[number] >> i & 1) == 0) continue;
            var (x, z, lies) = strokes[i];
            card.Box(new Vector3(x, -0.02f, z), new Vector3(x + (lies ? wide + stroke : stroke), 0f,
                z + (lies ? stroke : high / 2f + stroke)));
        }
    }
}
