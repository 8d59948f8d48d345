using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Closed gates close the whole way, and checkpoints span it.</summary>
public sealed class WayTests
{
    /// <summary>Distance in metres from a gate or checkpoint at which a way around it is searched.</summary>
    private const float Beside = 0.6f;

    /// <summary>Smallest width of a gate in metres. Smaller machines, such as lids, don't close a way.</summary>
    private const float Gate = 1.4f;

    [Fact]
    public void Hero_cannot_walk_around_a_closed_gate_or_a_checkpoint_in_any_room()
    {
        using var game = new SteppedGame();
        var player = BorderTests.Begin(game);
        var faults = new List<string>();
        foreach (var room in BorderTests.Rooms)
        {
            BorderTests.Enter(player, room);
            player.Until(static () => PlayerManager.CanWalk, "the hero can walk", 60.0);
            foreach (var gate in Arena.All<BoxCollider>().FindAll(IsClosedGate))
            {
                var (half, foot) = (gate.Bounds.extents, gate.Bounds.center with { y = gate.Bounds.Min.y });
                Search(gate, foot, half.x < half.z ? new Vector3(half.x + Beside, 0f, 0f) : new Vector3(0f, 0f, half.z + Beside));
            }

            foreach (var checkpoint in Arena.All<CheckPoint>())
            {
                var zone = checkpoint.Get<BoxCollider>()!;
                // A checkpoint of one metre is saved by a machine. Others are at an entrance, from which the hero walks through them.
                if (zone.Size.x <= 1f || IsAtEntrance(zone.Bounds)) continue;
                zone.IsTrigger = false;
                Search(zone, checkpoint.Transform.Position, checkpoint.Transform.Forward * (zone.Size.z / 2f + Beside));
                zone.IsTrigger = true;
            }

            void Search(Collider thing, Vector3 middle, Vector3 across)
            {
                if (Navigation.FindNearest(middle - across, 0.5f, out var from) && Navigation.FindNearest(middle + across, 0.5f, out var to)
                    && Array.Exists(Scout.Reach(from.Position), here => Vector3.Distance(here, to.Position) < 0.4f))
                    faults.Add($"{room}: {thing.Name} at {middle}");
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Whether a collider stops the hero now, but not always, because a machine moves it or switches it off.</summary>
    private static bool IsClosedGate(BoxCollider box)
    {
        if (box is not { Enabled: true, IsTrigger: false } || !Layers.Meet(box.Object.Layer, PlayerManager.Layer)
            || MathF.Max(box.Bounds.extents.x, box.Bounds.extents.z) < Gate / 2f || box.Bounds.extents.y < 0.4f) return false;
        for (var part = box.Transform; part is not null; part = part.Parent)
            if (part.Get<TransformPingable>() is not null || part.Get<MachineBarrier>() is not null) return true;
        return false;
    }

    private static bool IsAtEntrance(Bounds zone) => Arena.All<LevelStartRelay>().Exists(start =>
        start.GetInChildren<AutoWalkPath>() is { } path && Enumerable.Range(0, 11).Any(i =>
            zone.Contains(Vector3.Lerp(start.Transform.Position, path.Transform.GetChild(0).Position, i / 10f).AddY(0.5f))));
}
