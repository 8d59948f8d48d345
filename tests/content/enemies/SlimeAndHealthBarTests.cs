using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SlimeAndHealthBarTests
{
    [Fact]
    public void Health_bar_shows_recently_lost_health_for_a_moment()
    {
        using var arena = new Arena();
        var bar = PoolManager.Allocate(arena.Template<HealthBar>("HealthBar"))!;
        RectTransform front = Part("Health"), behind = Part("DelayedHealth");
        bar.SetVisible(true);
        bar.SetHealth(0.5f);
        arena.Game.StepFrames(3);
        Assert.Equal(-50f, front.OffsetMax.x, 0.1f);
        Assert.Equal(0f, behind.OffsetMax.x, 0.1f);
        var saved = Snapshot.Write(bar);
        arena.Game.Step(3);
        Assert.Equal(-50f, behind.OffsetMax.x, 1f);

        Snapshot.Read(bar, saved);
        Assert.Equal(0f, behind.OffsetMax.x, 0.1f);

        RectTransform Part(string name) => (RectTransform)bar.FindChildWithName(name)!;
    }

    [Fact]
    public void Slime_hurts_spiders()
    {
        using var arena = new Arena();
        var spider = arena.LetDown("Dancer", new Vector3(3f, 0f, 2f));
        arena.Game.Step(3);
        var health = spider.Health;
        for (var i = 0; i < 4 && spider.Health == health; i++)
        {
            var puddle = PoolManager.Allocate(arena.Template<Splat>("Puddle"), spider.Position)!;
            puddle.Activate();
            arena.Game.Step(1);
        }

        Assert.True(spider.Health < health);
        Assert.Empty(arena.Game.Log);
    }

    /// <summary>
    /// Slime must cost one heart per second, with equal and with slightly different frame lengths. Equal ones are a special case, because
    /// the hero's protection after a hit then ends exactly when the next damage is due.
    /// </summary>
    [Theory]
    [InlineData(0.0)]
    [InlineData(0.0002)]
    public void Hero_in_slime_loses_one_heart_per_second(double uneven)
    {
        using var arena = new Arena();
        var health = PlayerManager.Health!;
        health.Health = health.maxHealth = 10;
        for (var i = 0; i < 2; i++) PoolManager.Allocate(arena.Template<Splat>("Puddle"), PlayerManager.Position)!.Activate();
        for (var frame = 0; frame < 290; frame++) arena.Game.StepFrames(1, 1.0 / 60.0 + (frame % 2 == 0 ? uneven : -uneven));
        Assert.Equal(5, health.Health);
    }
}
