using System;
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class RatTests
{
    [Fact]
    public void Rat_is_hurt_by_the_sword_but_not_by_slime()
    {
        using var arena = new Arena();
        var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
        StepUntil(arena, () => rat.State == Rat.RatState.Surfaced);
        Assert.True(CombatManager.InCombat);
        Assert.False(rat.ReceiveDamage(1, arena.Hero.Transform, DamageType.Slime));
        StepUntil(arena, static () => PlayerManager.Health!.Health == 4);

        StepUntil(arena, () => rat.State == Rat.RatState.Targeting);
        var before = rat.Position;
        for (var blow = 1; blow <= 6; blow++) Assert.True(rat.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword));
        arena.Game.Step(0.5);
        Assert.Equal(rat.coverDistance, Vector3.Distance(before, rat.Position), 0.05f);
        Assert.True(rat.ratAimAudioSource!.IsPlaying);
        rat.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);
        Assert.False(rat.IsAlive || CombatManager.InCombat || rat.ratAimAudioSource.IsPlaying);
        Assert.True(rat.deathOrbSpawner!.HasActiveOrbs);
        arena.Game.Step(2);
        Assert.Empty(arena.Game.Log);
    }

    /// <summary>The cloud of a sleeping rat would hide how the other one breathes in before it sneezes.</summary>
    [Fact]
    public void Rat_does_not_surface_next_to_a_sleeping_one()
    {
        using var arena = new Arena();
        var sleeper = arena.Unearth(new Vector3(1f, 0f, 1f));
        sleeper.indestructible = true;
        sleeper.respawnTime = 1000f;
        StepUntil(arena, () => sleeper.State == Rat.RatState.Targeting);
        sleeper.ReceiveDamage(sleeper.maxHealth, arena.Hero.Transform, DamageType.PlayerSword);
        var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
        for (var i = 0; i < 12; i++)
        {
            PlayerManager.Health!.Health = 5;
            StepUntil(arena, () => rat.State == Rat.RatState.Surfaced);
            Assert.InRange(Vector3.Distance(rat.Position, sleeper.Position), 1.5f, 10f);
            StepUntil(arena, () => rat.State == Rat.RatState.Surfacing);
        }
    }

    /// <summary>
    /// New players attack three times without following the rat in between. They also start further away than they have to.
    /// </summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(1.8f)]
    public void All_three_blows_of_a_combo_hit_the_rat_although_it_backs_away(float distance)
    {
        using var arena = new Arena();
        var player = new Rehearsal(arena.Game);
        var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
        StepUntil(arena, () => rat.State == Rat.RatState.Targeting);
        PlayerManager.Position = rat.Position + (PlayerManager.Position - rat.Position).Normalized * distance;
        player.Face(rat.Position.x, rat.Position.z);
        player.Strike(3);
        // The third blow counts twice.
        Assert.Equal(rat.maxHealth - 4, rat.Health);
    }

    /// <summary>The hero stays, or walks along the slime, which takes longest: away from the rat, or towards it.</summary>
    [Theory]
    [InlineData(1.2f, 1f, 4)]
    [InlineData(3.6f, -1f, 4)]
    [InlineData(2.4f, 0f, 3)]
    public void Slime_costs_one_heart_if_the_hero_leaves_at_once_and_never_more_than_two(float distance, float way, int hearts)
    {
        using var arena = new Arena();
        var player = new Rehearsal(arena.Game);
        var slime = PoolManager.Allocate(arena.Template<Rat>("Burrower").splatTemplate!, Vector3.Left * 2f)!;
        slime.Transform.Rotation = Quaternion.LookRotation(Vector3.Right);
        PlayerManager.Position = Vector3.Right * (distance - 2f);
        slime.Activate();
        player.Until(static () => PlayerManager.Health!.Health == 4, "the slime hurts him");
        player.Wait(0.3);
        player.Steer(Vector3.Right * way);
        player.Wait(4.5);
        Assert.Equal(hearts, PlayerManager.Health!.Health);
    }

    /// <summary>Attacks must not turn the hero towards a rat below the ground.</summary>
    [Fact]
    public void Hero_does_not_aim_his_attacks_at_a_rat_below_the_ground()
    {
        using var arena = new Arena();
        var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
        PlayerManager.Health!.Health = 5;
        StepUntil(arena, () => rat.State == Rat.RatState.Digging);
        StepUntil(arena, () => rat.State == Rat.RatState.Surfacing);
        PlayerManager.Position = rat.Position + Vector3.Forward * 1.3f;
        PlayerManager.Rotation = Quaternion.LookRotation(Vector3.Right);
        arena.Game.Host.FakeInput.Set(arena.Pad, DeviceControl.Action3, 1f);
        arena.Game.StepFrames(12);
        Assert.Equal(Rat.RatState.Surfacing, rat.State);
        Assert.True(PlayerManager.InState(PlayerState.Attacking));
        Assert.InRange(Vector3.Angle(PlayerManager.Forward, Vector3.Right), 0f, 3f);
    }

    /// <summary>The rat must also notice a hero who is there from the start, whatever the frame rate.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    [InlineData(240)]
    public void Rat_surfaces_even_if_the_hero_is_already_near_it_when_the_level_starts(int rate)
    {
        using var arena = new Arena();
        var rat = arena.Unearth(new Vector3(1f, 0f, 1f), rate: rate);
        StepUntil(arena, () => rat.State == Rat.RatState.Surfaced);
    }

    /// <summary>A rat saved while it waited below the ground must surface after the save has been loaded.</summary>
    [Fact]
    public void Rat_saved_at_any_moment_resumes_its_behaviour_after_loading()
    {
        using var arena = new Arena();
        var random = new System.Random(4);
        for (var i = 0; i < 12; i++)
        {
            arena.Begin(i);
            var rat = arena.Unearth(new Vector3(1f, 0f, 1f), sneezes: 2);
            PlayerManager.Health!.Health = 5;
            arena.Game.Step(random.NextDouble() * 9);
            var saved = Snapshot.Write(rat);
            arena.Game.Step(random.NextDouble() * 3);
            Snapshot.Read(rat, saved);
            rat.UpdateTriggered();
            PlayerManager.Health.Health = 5;
            StepUntil(arena, () => rat.State == Rat.RatState.Sneezing);
        }
    }

    /// <summary>A rat saved while it surfaced must not go back to waiting below the ground.</summary>
    [Fact]
    public void Rat_saved_just_after_surfacing_is_above_the_ground_after_loading()
    {
        using var arena = new Arena();
        var rat = arena.Unearth(new Vector3(1f, 0f, 1f));
        StepUntil(arena, () => rat.State == Rat.RatState.Surfaced);
        var saved = Snapshot.Write(rat);
        arena.Game.Step(0.5);
        Snapshot.Read(rat, saved);
        rat.UpdateTriggered();
        arena.Game.StepFrames(3);
        Assert.Equal(Rat.RatState.Surfaced, rat.State);
    }

    [Fact]
    public void Prototype_rat_is_destroyed_by_two_hits()
    {
        using var arena = new Arena();
        var toy = new SceneObject("Toy") { Transform = { Position = new Vector3(3f, 0f, 1f) } };
        toy.Add<RigidBody>().IsKinematic = true;
        toy.Add<NavigationAgent>();
        var rat = toy.Add<RatMockup>();
        (rat.chaseSpeed, rat.returnSpeed, rat.digSpeed, rat.dodgeSpeed, rat.rotationSpeed) = (1.2f, 1f, 1.5f, 6f, 240f);
        (rat.aggroRange, rat.calmRange, rat.attackRange, rat.sneezePrepareTime, rat.sneezeDazeTime) = (4f, 6f, 1.2f, 0.6f, 1.5f);
        (rat.minimumRandomSneezeCooldown, rat.maximumRandomSneezeCooldown) = (2, 4);
        rat.ratSmudgeTemplate = new SceneObject("Smudge").Add<RatSmudge>();
        rat.ratSmudgeTemplate.stayTime = 1000f;
        for (var hit = 0; hit < 2; hit++)
        {
            StepUntil(arena, () => rat.State is RatMockup.AIState.Attack or RatMockup.AIState.Sneeze);
            arena.Game.Step(0.9);
            rat.Hit();
        }

        arena.Game.StepFrames(2);
        Assert.True(toy.IsDestroyed);
        var smudges = new List<RatSmudge>();
        SceneObject.FindAll(smudges);
        Assert.Equal(3, smudges.Count);
        Assert.Empty(arena.Game.Log);
    }

    private static void StepUntil(Arena arena, Func<bool> isTrue)
    {
        for (var i = 0; i < 60 * 15 && !isTrue(); i++) arena.Game.StepFrames(1);
        Assert.True(isTrue());
    }
}
