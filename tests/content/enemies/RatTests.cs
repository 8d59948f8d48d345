using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class RatTests
{
    [Fact]
    public void It_comes_up_sneezes_at_whoever_stands_there_and_is_beaten_by_the_sword_alone()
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
        rat.ReceiveDamage(1, arena.Hero.Transform, DamageType.PlayerSword);
        Assert.False(rat.IsAlive || CombatManager.InCombat);
        Assert.True(rat.deathOrbSpawner!.HasActiveOrbs);
        arena.Game.Step(2);
        Assert.Empty(arena.Game.Log);
    }

    /// <summary>A rat saved while it waited for its moment stayed below for ever.</summary>
    [Fact]
    public void One_that_is_loaded_at_any_moment_goes_on()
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

    private static void StepUntil(Arena arena, Func<bool> isTrue)
    {
        for (var i = 0; i < 60 * 15 && !isTrue(); i++) arena.Game.StepFrames(1);
        Assert.True(isTrue());
    }
}
