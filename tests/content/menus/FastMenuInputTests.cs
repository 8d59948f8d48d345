using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests that the menus still work after very fast input from several devices.</summary>
public sealed class FastMenuInputTests
{
    [Theory]
    [InlineData(false, 12)]
    [InlineData(true, 12)]
    public void Menus_still_work_after_fast_random_input(bool isPaused, int runs) => Play(isPaused, 0, runs);

    [LongTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void Menus_still_work_after_fast_random_input_for_a_long_time(bool isPaused) => Play(isPaused, SteppedGame.Seed * 1000, 100);

    private static void Play(bool isPaused, int first, int runs)
    {
        using var game = new SteppedGame();
        var calm = isPaused ? MenuHand.Begin(game, "keys", "W01_L01") : MenuHand.Open(game, "keys");
        if (isPaused) calm.Pause();
        NewGameMenuComponent.HasSaveGame = true;
        var hands = new QuickHands(game, calm, isPaused ? "CONTROL_MENU_PAUSE" : "First page");
        for (var seed = first; seed < first + runs; seed++) hands.Run(seed);
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }
}
