using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Adds rafts that travel along a rope between two landings.</summary>
public static class Ferries
{
    private const float Low = -0.22f;

    /// <summary>
    /// Adds a raft between two landings of the same height. It leaves as soon as the hero stands on it. Orders can also call it:
    /// <see cref="Moving.Open"/> sends it to the far landing, <see cref="Moving.Close"/> to the near one.
    /// </summary>
    /// <param name="near">Edge of the landing at which the raft waits at first.</param>
    /// <param name="far">Edge of the landing on the other side.</param>
    /// <param name="seconds">Duration of the crossing in seconds.</param>
    /// <param name="size">Length and width of the raft in metres.</param>
    /// <param name="look">A different look for the raft, facing its direction of travel; null for logs on a rope.</param>
    /// <param name="returns">Whether the raft also carries the hero back. Otherwise, it stays at the far landing.</param>
    public static Moving Ferry(this Scenery scenery, string name, Vector3 near, Vector3 far, float seconds, float size = 2.2f,
        Card? look = null, bool returns = true)
    {
        var way = far - near;
        var ahead = way.Normalized;
        var half = ahead * (size / 2f);
        var turn = Quaternion.LookRotation(ahead);
        if (look is null) scenery.Place(name + " rope", Rope(scenery.Palette, way.Length), near,
            MathF.Atan2(way.x, way.z) * 180f / MathF.PI);
        var ground = new SceneObject(name + " way") { Transform = { Position = near, Rotation = turn } };
        scenery.Crossing(ground, near, far, size);

        var raft = scenery.Place(name, look ?? Raft(scenery.Palette, size), near + half, MathF.Atan2(way.x, way.z) * 180f / MathF.PI);
        raft.MadeOf(SubstanceType.Wood);
        Barriers.Shut(raft, new Vector3(0f, -0.07f, 0f), new Vector3(size, 0.2f, size));
        // The area in which the hero can walk is smaller than the raft, because he keeps a distance from all edges.
        var room = size - 2f * scenery.Walkable.Clearance;
        var boards = raft.Add<PlayerNavMeshPingable>();
        boards.restrictToColliders.colliders = [Barriers.Shut(raft, new Vector3(0f, -0.065f, 0f), new Vector3(room, 0.2f, room))];
        var sails = new Moving(raft, way - half * 2f, there: seconds).Heard(runs: "LiftRun", rests: "LiftStop");
        Berth(raft, "near", near - ahead * 0.1f, turn, near + half, size);
        Berth(raft, "far", far + ahead * 0.1f, turn, far - half, size);

        var aboard = new SceneObject(name + " aboard") { Transform = { Position = raft.Transform.Position, Rotation = turn } };
        aboard.Transform.SetParent(raft.Transform);
        var (comes, _) = Starters.Zone(aboard, new Vector3(size * 0.5f, 1.4f, size * 0.5f));
        var there = Relay("goes there");
        new Signal(comes.activations).Then(Order.To(there));
        // While the raft moves, the hero is kept on the raft's surface instead of the navmesh, which doesn't move along.
        new Signal(there.targets).Opens(sails).Then(Order.Switch(boards, false));
        sails.Opened.Then(Order.Switch(boards, true), Order.Switch(there, false));
        sails.Closed.Then(Order.Switch(boards, true), Order.Switch(there, true));
        if (!returns) return sails;
        var back = Relay("comes back");
        back.transmit = false;
        new Signal(comes.activations).Then(Order.To(back));
        new Signal(back.targets).Closes(sails).Then(Order.Switch(boards, false));
        sails.Opened.Then(Order.Switch(back, true));
        sails.Closed.Then(Order.Switch(back, false));
        return sails;

        PingableRelay Relay(string what) => Machine.Part<PingableRelay>(raft.Transform, $"{name} {what}");
    }

    /// <summary>
    /// Adds a barrier at the edge of a landing, which is closed while the raft is elsewhere, and one at the other end of the berth, which
    /// is closed while the raft is there.
    /// </summary>
    private static void Berth(SceneObject raft, string side, Vector3 edge, Quaternion turn, Vector3 berth, float size)
    {
        var landing = new SceneObject($"{raft.Name} {side} landing") { Transform = { Position = edge, Rotation = turn } };
        var gate = landing.Add<Landing>();
        (gate.ferry, gate.berth) = (raft.Transform, berth);
        var rail = new Vector3(size, 1.2f, 0.16f);
        gate.rail = Barriers.Shut(landing, new Vector3(0f, 0.6f, 0f), rail);
        // This barrier stands a little away from the raft, so that the raft doesn't push the hero against it when it leaves.
        var end = (berth - edge) with { y = 0f };
        var away = landing.Transform.InverseTransformPoint(edge + end.Normalized * (end.Length + size / 2f + 0.25f));
        gate.end = Barriers.Shut(landing, away with { y = 0.6f }, rail);
    }

    private static Card Raft(Palette palette, float size)
    {
        var half = size / 2f;
        var card = new Card { Fineness = 0.5f };
        const int logs = 7;
        for (var i = 0; i < logs; i++)
            card.Paint(Color.Lerp(palette.Wood, palette.Path, 0.15f + 0.2f * (i % 3)))
                .Box(new Vector3(-half + i * size / logs + 0.02f, Low, -half - 0.05f * (i % 2)),
                    new Vector3(-half + (i + 1) * size / logs - 0.02f, 0.03f, half + 0.05f * (i % 2)));
        card.Paint(palette.Gold);
        foreach (var z in (float[])[-half + 0.25f, half - 0.25f]) card.Box(new Vector3(-half, 0.03f, z - 0.05f),
            new Vector3(half, 0.055f, z + 0.05f));
        // Adds the posts that hold the rope, on one side of the raft.
        foreach (var z in (float[])[-half + 0.25f, half - 0.25f])
            card.Paint(palette.Wood).Block(half - 0.08f, 0.03f, z, 0.1f, 0.8f, 0.1f).Paint(palette.Cloth)
            .Block(half - 0.08f, 0.72f, z, 0.16f, 0.08f, 0.16f);
        return card;
    }

    private static Card Rope(Palette palette, float length)
    {
        var card = new Card { Fineness = 1f }.Paint(Color.Lerp(palette.Path, palette.Wood, 0.3f));
        const float x = 1.02f, high = 0.72f;
        foreach (var z in (float[])[-0.3f, length + 0.3f])
            card.Paint(palette.Wood).Block(x, -0.3f, z, 0.16f, high + 0.5f, 0.16f).Paint(palette.Gold)
            .Block(x, high + 0.2f, z, 0.22f, 0.08f, 0.22f);
        card.Paint(Color.Lerp(palette.Path, Color.White, 0.2f));
        const int parts = 10;
        Vector3 Hang(int part) => new(x, high - 0.12f * part * (parts - part) / 25f, -0.3f + (length + 0.6f) * part / parts);
        for (var i = 0; i < parts; i++) card.Beam(Hang(i), Hang(i + 1), 0.035f);
        return card;
    }
}
