using Engine;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class GasTests
{
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Hero_in_gas_loses_one_heart_per_second_at_every_frame_rate(int rate)
    {
        using var arena = new Arena();
        var cloud = arena.Game.Build(() =>
        {
            var lawn = new Scenery(Palette.Meadow);
            lawn.Floor("Lawn", new Vector3(-8f, -1f, -6f), new Vector3(8f, 0f, 6f), lawn.Palette.Ground);
            lawn.Eye(Cast.Hero(), 4f);
            var made = lawn.Gas("Gas", new Vector3(0.5f, 0f, 0f), 2f);
            made.Identifier = 7;
            lawn.Finish();
            return made;
        });
        arena.Game.Step(0.5, 1.0 / rate);
        PlayerManager.Health!.Health = 5;
        var before = PlayerManager.Health.Health;
        arena.Game.Step(3, 1.0 / rate);
        Assert.InRange(before - PlayerManager.Health.Health, 2, 3);

        // Gas must not cost any hearts during a pause, however long.
        before = PlayerManager.Health.Health;
        TimeManager.Instance.TogglePause();
        arena.Game.Step(5, 1.0 / rate);
        Assert.Equal(before, PlayerManager.Health.Health);
        TimeManager.Instance.TogglePause();

        cloud.SetActivated(null, false, 0f);
        arena.Game.Step(0.5, 1.0 / rate);
        before = PlayerManager.Health.Health;
        arena.Game.Step(2, 1.0 / rate);
        Assert.True(PlayerManager.Health.Health >= before);

        // New gas must not hurt before the player can see it.
        before = PlayerManager.Health.Health;
        cloud.SetActivated(null, true, 0f);
        arena.Game.Step(1, 1.0 / rate);
        Assert.Equal(before, PlayerManager.Health.Health);
        arena.Game.Step(1, 1.0 / rate);
        Assert.Equal(before - 1, PlayerManager.Health.Health);
        Assert.DoesNotContain(arena.Game.Log, static entry => entry.Level == LogLevel.Error);
    }
}
