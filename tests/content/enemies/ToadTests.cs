using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class ToadTests
{
    [Fact]
    public void Toad_can_be_hurt_only_while_it_lies_on_its_back()
    {
        using var arena = new Arena();
        var toad = Hatch(arena);
        toad.EnqueueAction(CreepAction.CrushStanding);
        StepUntil(arena, () => toad.State == CreepState.CrushHit);
        Assert.InRange(arena.BesideBeat(Sound.Clock), -0.05, 0.05);
        Assert.Equal(2, PlayerManager.Health!.Health);
        Assert.True(Strike(arena, toad));
        Assert.NotEqual(CreepState.Hiding, toad.State);
        arena.Game.Step(1.2);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, toad.Position), 3.5f, 4.5f);

        StepUntil(arena, () => toad.State == CreepState.Hidden);
        Assert.False(Strike(arena, toad));
        toad.SetNextCrushPosition(new Vector3(5f, 0f, 3f));
        toad.EnqueueAction(CreepAction.CrushVulnerable);
        StepUntil(arena, () => toad.State == CreepState.CrushHit);
        Assert.InRange(arena.BesideBeat(Sound.Clock), -0.05, 0.05);
        Assert.Equal(2, PlayerManager.Health.Health);
        // A quick player strikes while the toad is still bouncing.
        arena.Game.Step(0.4);
        Assert.True(Strike(arena, toad));
        Assert.Equal(CreepState.Hiding, toad.State);
        StepUntil(arena, () => toad.State == CreepState.Hidden);
        Assert.Empty(arena.Game.Log);
    }

    /// <summary>The toad becomes invulnerable as soon as it has been hit.</summary>
    [Fact]
    public void Sword_does_not_bounce_off_when_it_hurts_the_toad()
    {
        using var arena = new Arena();
        PlayerManager.Health!.isInvulnerable = true;
        var toad = Hatch(arena);
        toad.SetNextCrushPosition(new Vector3(3f, 0f, 0f));
        toad.EnqueueAction(CreepAction.CrushVulnerable);
        StepUntil(arena, () => toad.State == CreepState.Vulnerable);
        (PlayerManager.Position, PlayerManager.Rotation) = (new Vector3(1.3f, 0f, 0f), Quaternion.Euler(0f, 90f, 0f));
        var hasBounced = false;
        var player = new Rehearsal(arena.Game) { AfterFrame = () => hasBounced |= PlayerManager.Fight!.IsRepelling };
        player.Strike();
        Assert.Equal(CreepState.Hiding, toad.State);
        Assert.False(hasBounced);
    }

    /// <summary>Attacking must not protect the hero from being thrown back by the landing toad.</summary>
    [Fact]
    public void Landing_toad_knocks_back_the_hero_even_while_he_is_attacking()
    {
        using var arena = new Arena();
        var toad = Hatch(arena);
        toad.EnqueueAction(CreepAction.CrushStanding);
        var (frame, wasStriking, place) = (0, false, PlayerManager.Position);
        StepUntil(arena, () =>
        {
            arena.Game.Host.FakeInput.Set(arena.Pad, DeviceControl.Action3, frame++ % 12 < 3 ? 1f : 0f);
            var isOver = toad.State == CreepState.CrushHit;
            if (isOver) return true;
            (PlayerManager.Position, wasStriking) = (place, PlayerManager.InState(PlayerState.Attacking));
            return false;
        });
        arena.Game.Host.FakeInput.Set(arena.Pad, DeviceControl.Action3, 0f);
        Assert.True(wasStriking);
        arena.Game.Step(1.2);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, toad.Position), 3.5f, 4.5f);
    }

    [Fact]
    public void Toad_performs_queued_actions_one_after_another()
    {
        using var arena = new Arena();
        var toad = Hatch(arena);
        foreach (var what in (CreepAction[])[CreepAction.Talk, CreepAction.Sing, CreepAction.Land, CreepAction.Hide])
            toad.EnqueueAction(what);
        var seen = new List<CreepState>();
        StepUntil(arena, () =>
        {
            if (seen.Count == 0 || seen[^1] != toad.State) seen.Add(toad.State);
            return toad.CurrentAction is null && toad.State == CreepState.Hidden;
        });
        Assert.Contains(CreepState.Talk, seen);
        Assert.Contains(CreepState.Sing, seen);

        toad.firesProjectiles = true;
        toad.SetNextCrushPosition(new Vector3(4f, 0f, 0f));
        toad.EnqueueAction(CreepAction.CrushStanding);
        StepUntil(arena, static () => Arena.All<CreepProjectile>().Count == 4);
        StepUntil(arena, static () => Arena.All<CreepProjectile>().Count == 0);
        Assert.Empty(arena.Game.Log);
    }

    [Fact]
    public void Toad_saved_at_any_moment_resumes_its_behaviour_after_loading()
    {
        using var arena = new Arena();
        var random = new System.Random(7);
        for (var i = 0; i < 30; i++)
        {
            arena.Begin(i);
            var toad = Hatch(arena);
            toad.firesProjectiles = i % 3 == 0;
            CreepAction[] all = [CreepAction.CrushVulnerable, CreepAction.Talk, CreepAction.CrushStanding, CreepAction.Sing];
            for (var k = 0; k < 4; k++) toad.EnqueueAction(all[(i + k) % 4]);
            arena.Game.Step(random.NextDouble() * 16);
            var saved = Snapshot.Write(toad);
            if (i % 2 == 0) arena.Game.Step(random.NextDouble() * 5);
            else toad = Hatch(arena);
            Snapshot.Read(toad, saved);
            toad.EnqueueAction(CreepAction.Hide);
            PlayerManager.Health!.Health = 5;
            StepUntil(arena, () => toad.CurrentAction is null && toad.State == CreepState.Hidden);
            toad.EnqueueAction(CreepAction.CrushVulnerable);
            StepUntil(arena, () => toad.State == CreepState.Vulnerable);
        }

        Assert.DoesNotContain(arena.Game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private static Creep Hatch(Arena arena)
    {
        foreach (var old in Arena.All<Creep>()) old.Object.Destroy();
        var toad = arena.Template<Creep>("Toad").Copy();
        toad.Identifier = 7;
        arena.Game.StepFrames(2);
        return toad;
    }

    private static bool Strike(Arena arena, Creep toad) => toad.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);

    private static void StepUntil(Arena arena, Func<bool> isTrue)
    {
        for (var i = 0; i < 60 * 30; i++)
        {
            if (isTrue()) return;
            if (PlayerManager.Health!.Health < 1) PlayerManager.Health.Health = 5;
            arena.Game.StepFrames(1);
        }

        Assert.Fail("The condition didn't become true in time.");
    }
}
