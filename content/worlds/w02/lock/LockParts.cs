using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>What only the lock has.</summary>
public static class LockParts
{
    /// <summary>So far below its place a railing is out of the way.</summary>
    private const float Hidden = 1.5f;

    /// <summary>How far the water reaches, and how high it stands at the raft's planks.</summary>
    private const float Left = -8f, Right = 37f, Near = -3f, Surface = -0.25f;

    /// <summary>The two leaves, and on them the three heights of the water.</summary>
    public static void LockGate(this Scenery town)
    {
        var p = town.Palette;
        var gate = new Card { Fineness = 0.6f };
        foreach (var side in (float[])[-1f, 1f])
        {
            gate.At(14f, 0f, 12.2f);
            for (var i = 0; i < 5; i++)
            {
                float a = side * (0.06f + i * 0.97f), b = side * (1.0f + i * 0.97f);
                gate.Paint(Color.Lerp(p.Cloth, p.Wood, 0.15f + i % 2 * 0.12f))
                    .Box(new Vector3(Math.Min(a, b), 0f, 0f), new Vector3(Math.Max(a, b), 4.9f, 0.3f));
            }

            gate.Paint(p.Gold).Block(side * 2.45f, 0.5f, 0f, 4.7f, 0.16f, 0.2f).Block(side * 2.45f, 4.5f, 0f, 4.7f, 0.16f, 0.2f);
        }

        for (var level = 1; level <= W02L04.Levels; level++)
        {
            gate.At(14f, level * W02L04.Step, 12.05f).Paint(TownParts.Cream).Block(0f, -0.03f, 0f, 9.6f, 0.06f, 0.04f);
            for (var i = 0; i < level; i++)
                foreach (var x in (float[])[-3.9f, 3.9f]) gate.Block((i - (level - 1) / 2f) * 0.32f + x, 0.1f, 0f, 0.12f, 0.62f, 0.04f);
        }

        town.Place("Lock gate", gate.At(0f, 0f, 0f), Vector3.Zero);
    }

    /// <summary>The raft on its water. It lies on the ground, and each order of the list lifts it by a step.</summary>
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

        var raft = new Card { Fineness = 0.6f };
        var planks = (int)(high.x - low.x);
        for (var i = 0; i < planks; i++)
            raft.Paint(Color.Lerp(p.Wood, p.Path, 0.25f + 0.25f * (i % 3) / 2f))
                .Box(new Vector3(low.x + i + 0.06f, -0.3f, low.z + 0.08f), new Vector3(low.x + i + 0.96f, 0.02f, high.z - 0.08f));
        raft.Paint(p.Gold).Box(new Vector3(low.x + 0.05f, 0.02f, low.z + 0.3f), new Vector3(high.x - 0.05f, 0.05f, low.z + 0.5f))
            .Box(new Vector3(low.x + 0.05f, 0.02f, high.z - 0.6f), new Vector3(high.x - 0.05f, 0.05f, high.z - 0.4f));
        var thing = town.Place("Raft", raft, default, 0f, under);
        thing.Layer = GameLayers.Surface;
        Barriers.Shut(thing, (low + high) / 2f + Vector3.Down * 0.14f, (high - low) with { y = 0.3f });

        town.Keep(town.Place("Water", Flood(p, high.z + 0.2f), default, 0f, under), town.Waves);
        for (var i = 0; i < 3; i++)
        {
            var ripples = town.Place($"Ripples {i + 1}", Ripples(p, high.z, i), default, 0f, under).Add<Swaying>();
            (ripples.way, ripples.seconds, ripples.phase) = (new Vector3(0.5f - i % 2, 0f, 0.05f), 5f + i, i * 0.3f);
        }

        // They have waited for it for years.
        foreach (var (x, z, look) in ((float, float, float)[])[(7.4f, -1.5f, 0f), (13.2f, -0.7f, 0.5f), (17f, -1.9f, 0.25f)])
            town.Boat(new Vector3(x, Surface + 0.06f, z), 20f - look * 90f, 0.8f, Color.Lerp(TownParts.Cream, TownParts.Signal, look),
                under);
        return lifts;
    }

    /// <summary>
    /// The water, cut open towards the viewer. It lies below the ground until it comes up with the raft, and then over all that is lower.
    /// </summary>
    private static Card Flood(Palette p, float far)
    {
        const float deep = 4f;
        var water = new Card { Fineness = 1f }.Paint(Color.Lerp(p.Water, p.Foam, 0.15f))
            .Side(new(Left, Surface, Near), new(Left, Surface, far), new(Right, Surface, far), new(Right, Surface, Near));
        for (var i = 0; i < 5; i++)
        {
            float from = Surface - i * i * deep / 25f, to = Surface - (i + 1) * (i + 1) * deep / 25f;
            water.Paint(Color.Lerp(p.Water, p.Foam, 0.75f - i * 0.15f))
                .Side(new(Left, to, Near), new(Left, from, Near), new(Right, from, Near), new(Right, to, Near));
        }

        return water;
    }

    /// <summary>Every third ripple, so that they don't all sway alike.</summary>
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

    /// <summary>Keeps people off an edge until something lies behind it.</summary>
    public static Moving Railing(this Scenery town, string name, Vector3 middle, float length, float degrees) =>
        new(Rail(town, name, middle, length, degrees), Vector3.Down * Hidden, there: 0.6f);

    /// <summary>Comes up at the top of a flight of steps once their foot lies under water.</summary>
    public static Moving Chain(this Scenery town, string name, Vector3 middle, float length, float degrees) =>
        new(Rail(town, name, middle + Vector3.Down * Hidden, length, degrees), Vector3.Up * Hidden, there: 0.3f);

    private static SceneObject Rail(Scenery town, string name, Vector3 middle, float length, float degrees)
    {
        var card = new Card { Fineness = 0.5f }.Paint(town.Palette.Gold);
        for (var i = 0; i <= 3; i++) card.Block((i / 3f - 0.5f) * (length - 0.2f), 0f, 0f, 0.08f, 0.7f, 0.08f);
        card.Paint(TownParts.Signal).Block(0f, 0.62f, 0f, length, 0.08f, 0.06f).Block(0f, 0.3f, 0f, length, 0.06f, 0.05f);
        var rail = town.Place(name, card, middle, degrees);
        Barriers.Shut(rail, new Vector3(0f, 0.7f, 0f), new Vector3(length, 1.4f, 0.16f));
        return rail;
    }
}
