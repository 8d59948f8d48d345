using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Builds the props of the lock.</summary>
public static class LockParts
{
    /// <summary>Distance in metres by which a hidden railing is lowered.</summary>
    private const float Hidden = 1.5f;

    /// <summary>
    /// The left, right and front edges of the water, and the height of its surface relative to the raft's planks, in metres.
    /// </summary>
    private const float Left = -8f, Right = 37f, Near = -3f, Surface = -0.25f;

    /// <summary>Adds the lock gate, with marks for the three water levels.</summary>
    public static void LockGate(this Scenery town)
    {
        var p = town.Palette;
        var chance = new RandomSource(7);
        var gate = new Card { Fineness = 0.6f };
        Color dry = new(0.54f, 0.46f, 0.39f), wet = new(0.14f, 0.34f, 0.32f), iron = new(0.20f, 0.24f, 0.30f);
        const float full = W02L04.Levels * W02L04.Step, high = 4.9f;
        foreach (var side in (float[])[-1f, 1f])
        {
            gate.At(14f, 0f, 12.2f);
            for (var i = 0; i < 10; i++)
            {
                float a = side * (0.06f + i * 0.485f), b = side * (0.52f + i * 0.485f), slimy = full + chance.Range(-0.22f, 0.05f);
                var (left, right) = (Math.Min(a, b), Math.Max(a, b));
                gate.Paint(Color.Lerp(wet, p.Leaves, chance.Range(0f, 0.35f)))
                    .Box(new Vector3(left, 0f, 0f), new Vector3(right, slimy, 0.3f))
                    .Paint(Color.Lerp(dry, p.Path, chance.Range(0f, 0.25f)))
                    .Box(new Vector3(left, slimy, 0f), new Vector3(right, high - chance.Range(0f, 0.12f), 0.3f));
            }

            // A frame, and a diagonal beam on each half of the gate.
            gate.Paint(iron);
            foreach (var y in (float[])[0.35f, 4.3f]) gate.Block(side * 2.45f, y, -0.02f, 4.8f, 0.24f, 0.2f);
            foreach (var x in (float[])[0.2f, 4.72f]) gate.Block(side * x, 0f, -0.02f, 0.24f, high, 0.2f);
            gate.Beam(new Vector3(side * 0.3f, 4.2f, -0.04f), new Vector3(side * 4.6f, 0.6f, -0.04f), 0.2f).Paint(p.Gold);
            for (var i = 0; i < 8; i++)
                foreach (var y in (float[])[0.43f, 4.38f]) gate.Block(side * (0.5f + i * 0.56f), y, -0.14f, 0.09f, 0.09f, 0.04f);
        }

        for (var level = 1; level <= W02L04.Levels; level++)
        {
            gate.At(14f, level * W02L04.Step, 12.02f).Paint(TownPaint.Cream).Block(0f, -0.03f, 0f, 9.6f, 0.06f, 0.04f);
            for (var i = 0; i < level; i++)
                foreach (var x in (float[])[-3.3f, 3.3f])
                    gate.Block((i - (level - 1) / 2f) * 0.36f + x, 0.12f, -0.04f, 0.17f, 0.78f, 0.04f);
        }

        // The beam and the wheels with which a lock gate is opened, only as decoration.
        gate.At(14f, high, 12.1f).Paint(dry).Block(0f, 0f, 0f, 10.4f, 0.26f, 0.4f);
        foreach (var x in (float[])[-1.9f, 1.9f])
        {
            var (at, facing) = (new Vector3(14f + x, high + 0.3f, 11.8f), Views.Rotation * Quaternion.Euler(-90f, 0f, 0f));
            gate.At(at, facing).Gear(p.Gold, p.Wood, 14, 0.62f, 0.14f, 0.1f).At(at + Views.Rotation * Vector3.Back * 0.02f, facing)
                .Paint(iron).Ring(0.2f, 0.42f, 20);
        }

        town.Place("Lock gate", gate.At(0f, 0f, 0f), Vector3.Zero);
    }

    /// <summary>
    /// Adds the raft and the water. The raft lies on the ground at first; each of the returned movements lifts it by one water level.
    /// </summary>
    public static List<Moving> Raft(this Scenery town, Vector3 low, Vector3 high)
    {
        var p = town.Palette;
        var lifts = new List<Moving>();
        Transform? under = null;
        for (var i = 0; i < W02L04.Levels; i++)
        {
            var part = new SceneObject($"Water {i + 1}");
            part.Transform.SetParent(under, keepWorldPlacement: false);
            lifts.Add(new Moving(part, Vector3.Up * W02L04.Step, there: 3f));
            under = part.Transform;
        }

        var raft = RaftCard(p, low, high);
        var thing = town.Place("Raft", raft, default, 0f, under);
        thing.MadeOf(SubstanceType.Wood);
        Barriers.Shut(thing, (low + high) / 2f + Vector3.Down * 0.14f, (high - low) with { y = 0.3f });

        town.Keep(town.Place("Water", Flood(p, high.z + 0.2f), default, 0f, under), town.Waves);
        WaveRows(town, under);
        for (var i = 0; i < 3; i++)
        {
            var ripples = town.Place($"Ripples {i + 1}", Ripples(p, high.z, i), default, 0f, under).Add<Swaying>();
            ripples.way = new Vector3(0.5f - i % 2, 0f, 0.05f);
            ripples.seconds = 5f + i;
            ripples.phase = i * 0.3f;
        }

        // Paper boats that float next to the raft.
        foreach (var (x, z, look) in ((float, float, float)[])[(7.4f, -1.5f, 0f), (13.2f, -0.7f, 0.5f), (17f, -1.9f, 0.25f)])
            town.Boat(new Vector3(x, Surface + 0.06f, z), 20f - look * 90f, 0.8f, Color.Lerp(TownPaint.Cream, TownPaint.Signal, look),
                under);
        return lifts;
    }

    /// <summary>Returns the mesh of the raft: old boards with nails, an iron frame, ropes at the corners and a compass rose.</summary>
    private static Card RaftCard(Palette p, Vector3 low, Vector3 high)
    {
        var chance = new RandomSource(9);
        Color board = new(0.66f, 0.52f, 0.42f), worn = new(0.46f, 0.46f, 0.42f), iron = new(0.24f, 0.28f, 0.34f);
        var raft = new Card { Fineness = 0.6f };
        for (var x = low.x; x < high.x - 0.1f; x += 0.5f)
        {
            // The joint between two boards is at a different position in each row.
            var joint = chance.Range(low.z + 2f, high.z - 2f);
            foreach (var (near, far) in ((float, float)[])[(low.z + 0.08f, joint - 0.02f), (joint + 0.02f, high.z - 0.08f)])
            {
                raft.Paint(Color.Lerp(board, worn, chance.Value))
                    .Box(new Vector3(x + 0.02f, -0.3f, near), new Vector3(x + 0.48f, 0.02f, far)).Paint(iron);
                foreach (var z in (float[])[near + 0.14f, far - 0.2f])
                    raft.Box(new Vector3(x + 0.22f, 0.02f, z), new Vector3(x + 0.28f, 0.026f, z + 0.06f));
            }
        }

        raft.Paint(iron);
        foreach (var z in (float[])[low.z + 0.1f, high.z - 0.4f])
            raft.Box(new Vector3(low.x + 0.05f, 0.02f, z), new Vector3(high.x - 0.05f, 0.05f, z + 0.28f));
        foreach (var x in (float[])[low.x + 0.05f, high.x - 0.3f])
            raft.Box(new Vector3(x, 0.02f, low.z + 0.1f), new Vector3(x + 0.25f, 0.05f, high.z - 0.1f));
        var middle = new Vector3((low.x + high.x) / 2f, 0.032f, (low.z + high.z) / 2f);
        raft.Paint(Color.Lerp(TownPaint.Cream, board, 0.55f)).At(middle, Quaternion.Identity).Ring(2.7f, 2.82f).Ring(2.4f, 2.46f);
        for (var i = 0; i < 8; i++)
        {
            var (ray, far) = (Quaternion.Euler(0f, i * 45f, 0f), i % 2 == 0 ? 2.3f : 1.3f);
            raft.Side(ray * new Vector3(-0.22f, 0f, 0.5f), ray * new Vector3(0f, 0f, far), ray * new Vector3(0.22f, 0f, 0.5f), default);
        }

        foreach (var x in (float[])[low.x + 0.75f, high.x - 0.75f])
            foreach (var z in (float[])[low.z + 0.85f, high.z - 0.9f])
                for (var turn = 0; turn < 3; turn++)
                    raft.Paint(Color.Lerp(worn, board, turn % 2)).At(x, 0.03f, z)
                        .Ring(0.1f + turn * 0.1f, 0.19f + turn * 0.1f, 14);
        return raft.At(0f, 0f, 0f);
    }

    /// <summary>
    /// Returns the mesh of the water. Its front side is a vertical cut, as in a cross-section. The water is hidden below the ground until
    /// it rises with the raft.
    /// </summary>
    private static Card Flood(Palette p, float far)
    {
        const float deep = 4f;
        var water = new Card { Fineness = 1f }.Paint(Color.Lerp(p.Water, p.Foam, 0.15f))
            .Side(new(Left, Surface, Near), new(Left, Surface, far), new(Right, Surface, far), new(Right, Surface, Near));
        for (var i = 0; i < 5; i++)
        {
            float from = Surface - i * i * deep / 25f, to = Surface - (i + 1) * (i + 1) * deep / 25f;
            // The front of the water becomes darker towards the bottom.
            water.Paint(Color.Lerp(p.Water, TownPaint.Soot, 0.25f + i * 0.12f))
                .Side(new(Left, to, Near), new(Left, from, Near), new(Right, from, Near), new(Right, to, Near));
        }

        return water;
    }

    /// <summary>Adds rows of waves in front of the water's cut edge.</summary>
    private static void WaveRows(Scenery town, Transform? under)
    {
        const float half = 0.31f;
        for (var row = 0; row < 5; row++)
        {
            var edge = new Vector2[(int)((Right - Left) / half) + 1];
            for (var i = 0; i < edge.Length; i++) edge[i] = new Vector2(Left + i * half, i % 2 * 0.13f);
            var card = new Card { Fineness = 1f }.Paint(Color.Lerp(town.Palette.Water, TownPaint.Ink, 0.35f + row * 0.08f))
                .Skyline(0.05f, -0.8f, edge);
            var place = new Vector3(0f, Surface - 0.04f - row * 0.24f, Near - 0.06f - row * 0.1f);
            var strip = town.Place($"Waves {row + 1}", card, place, 0f, under).Add<Swaying>();
            strip.way = new Vector3(row % 2 == 0 ? 0.3f : -0.3f, 0.02f, 0f);
            strip.seconds = 4.5f;
            strip.phase = row * 0.13f;
        }
    }

    /// <summary>
    /// Adds shallow water on the floor of the basin. The object's position is at the far edge of the water. The near edge is wavy.
    /// </summary>
    public static SceneObject Shallows(this Scenery town, Vector3 low, Vector3 high)
    {
        var p = town.Palette;
        var deep = high.z - low.z;
        var card = new Card { Fineness = 1f }.Paint(Color.Lerp(p.Water, p.Foam, 0.2f));
        for (var x = low.x; x < high.x - 0.1f; x += 0.5f)
            card.Side(new(x, 0f, Edge(x)), new(x, 0f, 0f), new(x + 0.5f, 0f, 0f), new(x + 0.5f, 0f, Edge(x + 0.5f)));
        card.Paint(Color.Lerp(p.Water, p.Foam, 0.6f));
        for (var i = 0; i < 26; i++)
        {
            float x = low.x + 0.3f + i * 5.3f % (high.x - low.x - 1.4f), z = 0.9f + i * 1.9f % (deep - 1.2f) - deep;
            card.Box(new Vector3(x, 0f, z), new Vector3(x + 0.5f + i % 4 * 0.2f, 0.02f, z + 0.06f));
        }

        return town.Place("Shallows", card, new Vector3(0f, 0.1f, high.z));

        float Edge(float x) => 0.35f * MathF.Sin(x * 1.7f) + 0.2f * MathF.Sin(x * 3.1f) + 0.55f - deep;
    }

    /// <summary>Returns the mesh of every third ripple, so that the three groups of ripples can sway differently.</summary>
    private static Card Ripples(Palette p, float far, int first)
    {
        var card = new Card { Fineness = 1f }.Paint(Color.Lerp(p.Water, p.Foam, 0.55f));
        for (var i = first; i < 150; i += 3)
        {
            float x = Left + 0.6f + i * 7.3f % (Right - Left - 2f), z = Near + 0.3f + i * 2.9f % (far - Near - 0.6f);
            card.Box(new Vector3(x, Surface, z), new Vector3(x + 0.5f + i % 4 * 0.2f, Surface + 0.02f, z + 0.06f));
        }

        return card;
    }

    /// <summary>Adds a railing at an edge. The returned movement lowers the railing, so that the hero can walk on.</summary>
    /// <param name="length">Length of the railing in metres.</param>
    /// <param name="degrees">Rotation of the railing around the vertical axis, in degrees.</param>
    /// <param name="hasGap">Whether there is a gap at its end through which the hero can jump down.</param>
    public static Moving SinkingRailing(this Scenery town, string name, Vector3 middle, float length, float degrees, bool hasGap = false) =>
        new(Rail(town, name, middle, length, degrees, hasGap), Vector3.Down * Hidden, there: 0.6f);

    /// <summary>Adds a hidden railing at the top of a stair. The returned movement raises it when the stair is flooded.</summary>
    public static Moving Chain(this Scenery town, string name, Vector3 middle, float length, float degrees)
    {
        var rail = Rail(town, name, middle + Vector3.Down * Hidden, length, degrees);
        rail.Add<UpwardsOnly>().barrier = rail.Get<BoxCollider>()!;
        return new Moving(rail, Vector3.Up * Hidden, there: 0.3f);
    }

    /// <summary>Adds a railing that the hero can't pass.</summary>
    public static SceneObject Rail(this Scenery town, string name, Vector3 middle, float length, float degrees, bool hasGap = false)
    {
        const float gapFrom = -0.1f;
        var card = new Card { Fineness = 0.5f };
        if (hasGap) Part(-length / 2f, gapFrom, 2);
        else Part(-length / 2f, length / 2f, 3);

        var rail = town.Place(name, card, middle, degrees);
        if (!hasGap)
        {
            Shut(-length / 2f, length / 2f);
            return rail;
        }

        Shut(-length / 2f, gapFrom);
        // The hero can step into the gap, but not further. This barrier begins above the head of a hero who stands on the raft below, so
        // it doesn't stop him.
        Shut(gapFrom - 0.1f, length / 2f, behind: 0.35f, low: 0.5f);
        return rail;

        void Shut(float from, float to, float behind = 0f, float low = 0f) => Barriers.Shut(rail,
            new Vector3((from + to) / 2f, (low + 1.4f) / 2f, behind), new Vector3(to - from, 1.4f - low, 0.16f));

        void Part(float from, float to, int fields)
        {
            card.Paint(town.Palette.Gold);
            for (var i = 0; i <= fields; i++) card.Block(from + 0.1f + i * (to - from - 0.2f) / fields, 0f, 0f, 0.08f, 0.7f, 0.08f);
            card.Paint(TownPaint.Signal).Block((from + to) / 2f, 0.61f, 0f, to - from, 0.08f, 0.06f)
                .Block((from + to) / 2f, 0.3f, 0f, to - from, 0.06f, 0.05f);
        }
    }
}
