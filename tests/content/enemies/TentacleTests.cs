using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class TentacleTests
{
    private const int Patience = 60 * 25;

    /// <summary>The tentacle's head must hit the ground two seconds after a beat, whatever its animation does.</summary>
    [Fact]
    public void Tentacles_attack_one_after_another_on_the_beat_of_the_music()
    {
        using var arena = new Arena();
        var tentacles = Enumerable.Range(5, 3).Select(number => arena.Plant((short)number, new Vector3(number - 6f, 0f, 3f))).ToArray();
        var states = tentacles.Select(static tentacle => tentacle.CurrentState).ToArray();
        var landings = new List<double>();
        for (var frame = 0; frame < Patience; frame++)
        {
            PlayerManager.Health!.Health = 5;
            arena.Game.StepFrames(1);
            for (var i = 0; i < tentacles.Length; i++)
            {
                if (tentacles[i].CurrentState == states[i]) continue;
                states[i] = tentacles[i].CurrentState;
                if (states[i] == Ratacle.State.HasAttacked) landings.Add(Sound.Clock);
            }
        }

        Assert.True(landings.Count >= 5, $"{landings.Count} strikes");
        Assert.All(landings, landing => Assert.InRange(arena.BesideBeat(landing - 2.0), -0.05, 0.05));
        Assert.All(landings.Zip(landings.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 1));
        Assert.Empty(arena.Game.Log);
    }

    [Fact]
    public void Tentacle_can_be_hurt_only_while_its_head_is_stuck_in_the_ground()
    {
        using var arena = new Arena();
        Ratacle first = arena.Plant(5, new Vector3(2f, 0f, 2f)), second = arena.Plant(6, new Vector3(-2f, 0f, 2f));
        (first.sharedHP, second.sharedHP) = ([second], [first]);
        StepUntil(arena, () => first.CurrentState == Ratacle.State.Targeting || second.CurrentState == Ratacle.State.Targeting);
        Assert.False(Strike(arena, first) || Strike(arena, second));

        var blows = 0;
        StepUntil(arena, () =>
        {
            if (Strike(arena, first) || Strike(arena, second)) blows++;
            Assert.Equal(first.Health, second.Health);
            return first.Health == 0;
        });
        Assert.Equal(4, blows);
        StepUntil(arena, static () => !CombatManager.InCombat);
        Assert.True(first.setup.deathOrbSpawner!.HasActiveOrbs && second.setup.deathOrbSpawner!.HasActiveOrbs);
        Assert.Empty(arena.Game.Log);
    }

    /// <summary>
    /// Attacks on a tentacle's stem have no effect. A sound and the sword's rebound must tell players so, and a movement must draw their
    /// attention to the head.
    /// </summary>
    [Fact]
    public void Sword_bounces_off_a_tentacles_stem_and_the_head_swells_as_a_hint()
    {
        using var arena = new Arena();
        var place = new Vector3(1f, 0f, 1f);
        var tentacle = arena.Plant(5, place, static planted => (planted.relocateOnAppear, planted.hideAfterAttack) = (false, false));
        var player = new Rehearsal(arena.Game);
        PlayerManager.Health!.isInvulnerable = true;
        StepUntil(arena, () => tentacle.CurrentState == Ratacle.State.Idle);
        for (var side = 0; side < 4; side++)
        {
            var way = Quaternion.Euler(0f, side * 90f, 0f);
            (PlayerManager.Position, PlayerManager.Rotation) = (place - way * new Vector3(0f, 0f, 1.5f), way);
            Answers(() => player.Strike(), $"a blow from side {side}");
        }

        Answers(() => player.Strike(3, pause: 0.25), "three blows");
        Answers(player.HoldBlow, "a held blow");

        void Answers(Action blow, string what)
        {
            var (clinks, largest, hasBounced) = (0, 0f, false);
            player.AfterFrame = () =>
            {
                if (PlayerManager.StrikeEffect!.metalAudio!.IsPlaying) clinks++;
                largest = MathF.Max(largest, tentacle.setup.headCollider.Transform.LocalScale.y);
                hasBounced |= PlayerManager.Fight!.IsRepelling;
            };
            blow();
            Assert.True(clinks > 0 && largest > 1.5f, $"After {what}: heard in {clinks} pictures, the bud {largest} times as large.");
            Assert.True(hasBounced);
            player.AfterFrame = null;
            player.Wait(1.0);
            Assert.Equal(1f, tentacle.setup.headCollider.Transform.LocalScale.y, 0.01f);
        }
    }

    /// <summary>A blow at a head on the ground often also reaches the stem of another tentacle behind it.</summary>
    [Fact]
    public void Sword_does_not_bounce_off_when_it_hurts_a_tentacle()
    {
        using var arena = new Arena();
        PlayerManager.Health!.isInvulnerable = true;
        PlayerManager.Position = new Vector3(0f, 0f, -2f);
        var striker = arena.Plant(5, new Vector3(0f, 0f, 1f), Stay);
        StepUntil(arena, () => striker.IsHarmable);
        var head = striker.setup.headCollider.Transform.Position with { y = 0f };
        var other = arena.Plant(6, head + Vector3.Right * 0.9f, Stay);
        StepUntil(arena, () => other.CurrentState == Ratacle.State.Idle);
        StepUntil(arena, () => !striker.IsHarmable);
        StepUntil(arena, () => striker.IsHarmable);
        var health = striker.Health;
        (PlayerManager.Position, PlayerManager.Rotation) = (head + Vector3.Left * 0.9f, Quaternion.Euler(0f, 90f, 0f));
        var hasBounced = false;
        var player = new Rehearsal(arena.Game) { AfterFrame = () => hasBounced |= PlayerManager.Fight!.IsRepelling };
        player.Strike();
        Assert.True(striker.Health < health);
        Assert.False(hasBounced);

        static void Stay(Ratacle planted) => (planted.relocateOnAppear, planted.hideAfterAttack) = (false, false);
    }

    [Fact]
    public void Hero_can_avoid_a_tentacle_by_stepping_aside()
    {
        using var arena = new Arena();
        var tentacle = arena.Plant(5, new Vector3(1.5f, 0f, 1.5f), static planted => planted.relocateOnAppear = false);
        StepUntil(arena, () => tentacle.CurrentState == Ratacle.State.Hiding);
        Assert.Equal(4, PlayerManager.Health!.Health);

        StepUntil(arena, () => tentacle.CurrentState == Ratacle.State.Attacking);
        arena.Game.Step(0.8);
        arena.Hero.Transform.Position += tentacle.Transform.Right * 1.2f;
        StepUntil(arena, () => tentacle.CurrentState == Ratacle.State.Hiding);
        Assert.Equal(4, PlayerManager.Health.Health);
    }

    /// <summary>In the lake, a tentacle that found no place came up inside the great lamp, where the hero couldn't hit it.</summary>
    [Fact]
    public void Two_tentacles_never_choose_the_same_of_two_places()
    {
        using var arena = new Arena();
        var bed = new SceneObject("Bed").Add<RatacleSpawnerPingable>();
        (bed.Identifier, bed.ratacleTemplate, bed.overrideRadius, bed.radius) = (7, arena.Template<Ratacle>("Guard"), true, 0.2f);
        bed.areas = [Place(-4f), Place(4f)];
        var empty = Snapshot.Write(bed);
        for (var i = 0; i < 500; i++)
        {
            bed.SpawnRatacles(2);
            Assert.Equal(8f, MathF.Abs(bed.Ratacles[0].Transform.Position.x - bed.Ratacles[1].Transform.Position.x), 0.5f);
            Snapshot.Read(bed, empty);
        }

        Transform Place(float x) => bed.Object.Below($"Place {x}", new Vector3(x, 0f, 3f)).Transform;
    }

    [Fact]
    public void Only_undefeated_tentacles_return_after_loading()
    {
        using var arena = new Arena();
        var bed = new SceneObject("Bed").Add<RatacleSpawnerPingable>();
        (bed.Identifier, bed.ratacleTemplate, bed.overrideRadius, bed.radius) = (7, arena.Template<Ratacle>("Striker"), true, 3f);
        for (var round = 0; round < 2; round++)
        {
            bed.SpawnRatacles(2);
            for (var left = 2; left > 0; left--)
            {
                var saved = Snapshot.Write(bed);
                Snapshot.Read(bed, saved);
                Assert.Equal(left, bed.Ratacles.Count);
                PlayerManager.Health!.Health = 5;
                var living = left;
                StepUntil(arena, () =>
                {
                    foreach (var tentacle in bed.Ratacles)
                        if (Strike(arena, tentacle)) break;
                    return bed.Ratacles.Count < living;
                });
            }

            Assert.False(CombatManager.InCombat);
        }

        Assert.Empty(arena.Game.Log);
    }

    [Fact]
    public void Tentacle_saved_at_any_moment_continues_to_attack_after_loading()
    {
        using var arena = new Arena();
        var random = new System.Random(3);
        for (var i = 0; i < 12; i++)
        {
            arena.Begin(i);
            var tentacle = arena.Plant(5, new Vector3(1f, 0f, 2f));
            arena.Game.Step(random.NextDouble() * 9);
            var saved = Snapshot.Write(tentacle);
            arena.Game.Step(random.NextDouble() * 4);
            Snapshot.Read(tentacle, saved);
            StepUntil(arena, () => tentacle.CurrentState != Ratacle.State.HasAttacked);
            StepUntil(arena, () => tentacle.CurrentState == Ratacle.State.HasAttacked);
        }
    }

    private static bool Strike(Arena arena, Ratacle tentacle) => tentacle.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);

    private static void StepUntil(Arena arena, Func<bool> isTrue)
    {
        for (var i = 0; i < Patience; i++)
        {
            if (isTrue()) return;
            if (PlayerManager.Health!.Health < 2) PlayerManager.Health.Health = 5;
            arena.Game.StepFrames(1);
        }

        Assert.Fail("The condition didn't become true in time.");
    }
}
