using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class PlayerHealthTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly PlayerHealth health;

    public PlayerHealthTests()
    {
        game.Build(static () => new PracticeGround());
        game.Step(0.2);
        health = PlayerManager.Health!;
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Hero_gains_at_most_one_heart_at_a_time_from_experience_points()
    {
        health.XPNeededAtLevel = [4, 4];
        health.Hit(2);
        health.XP = 10;
        Assert.Equal((6, 6, 4), (health.XP, health.maxHealth, health.Health));
        health.XP += 1;
        Assert.Equal((3, 7, 5, int.MaxValue), (health.XP, health.maxHealth, health.Health, health.XPNeededForNextLevel));
    }

    [Fact]
    public void Hero_recovers_up_to_half_of_his_hearts_after_a_while()
    {
        health.Hit(4);
        game.Step(5.9);
        Assert.Equal(1, health.Health);
        game.Step(20.0);
        Assert.Equal(3, health.Health);
    }

    /// <summary>After a death the hero has as many hearts as at the last save, but at least half of the maximum.</summary>
    [Theory]
    [InlineData(5, 5)]
    [InlineData(2, 3)]
    public void Hero_respawns_with_at_least_half_of_his_hearts(int saved, int expected)
    {
        health.Hit(5 - saved, overrideDamageTime: true);
        var state = SavedState.Of(health);
        health.Hit(9, overrideDamageTime: true);
        health.Heal(3);
        Assert.Equal(0, health.Health);
        state.LoadInto(health);
        Assert.Equal((expected, false), (health.Health, health.CanBeHit));
    }

    [Fact]
    public void Hero_is_not_hurt_while_he_is_carried()
    {
        PlayerManager.AddState(PlayerState.Sliding);
        health.Hit(1);
        Assert.Equal(5, health.Health);
        PlayerManager.RemoveState(PlayerState.Sliding);
        health.Hit(1);
        Assert.Equal(4, health.Health);
    }

    [Fact]
    public void Signals_can_heal_or_kill_the_hero()
    {
        var level = new Level(200);
        var pain = level.Place<PlayerHealthPingable>();
        pain.overrideDamageTime = true;
        game.StepFrames(2);
        Ping(new PingParameter { parameterType = PingParameterType.Int, intParameter = -3 }, 2);
        Ping(new PingParameter { parameterType = PingParameterType.Int, intParameter = 2 }, 4);
        Ping(new PingParameter(), 0);
        Assert.Contains(game.Log, static entry => entry.Message.Contains("Maybe you intended to damage?", StringComparison.Ordinal));

        void Ping(PingParameter parameter, int expected)
        {
            pain.Ping(null, parameter, 0f, 0);
            game.StepFrames(2);
            Assert.Equal(expected, health.Health);
        }
    }
}
