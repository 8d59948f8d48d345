/*
 * Plays whole sessions through menus, doors and restarts and checks that each treasure is both
 * taken in its level and present in the bag. One test follows a fixed route; the others let
 * simulated players act at random, each in a journey of its own.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

/// <summary>Tests combinations of saves, scene transitions, death, menus and power failures.</summary>
public sealed class PlaythroughTests
{
    [Fact]
    public void Collected_items_are_kept_after_a_restart_of_the_game()
    {
        using var journey = new Journey();
        journey.BeginGame();
        Journey.Treasure!.Take();
        Journey.Use("Door");
        journey.StepUntil(static () => Scenes.Active.Name == "W01_L02" && Journey.IsAtRest);
        // The first level's treasure must not count as this one's.
        Assert.False(Journey.Treasure!.IsInBag);
        Journey.Treasure.Take();
        Journey.Use("Main menu");
        journey.StepUntil(static () => SceneManager.IsMenu && Journey.IsAtRest);
        Journey.Use("Continue");
        journey.StepUntil(static () => Scenes.Active.Name == "W01_L02" && Journey.IsAtRest);
        Assert.True(Journey.Treasure!.IsTaken && Journey.Treasure.IsInBag);
        journey.Quit();
        Journey.Use("Continue");
        journey.StepUntil(static () => Scenes.Active.Name == "W01_L02" && Journey.IsAtRest);
        // Going back shows that the first level's state also survived the restart, not just that
        // of the level last saved.
        Journey.Use("Door");
        journey.StepUntil(static () => Scenes.Active.Name == "W01_L01" && Journey.IsAtRest);
        Assert.True(Journey.Treasure!.IsTaken && Journey.Treasure.IsInBag);
        Assert.DoesNotContain(journey.Game.Log, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>
    /// The seeds start at 100, 200 and 300 with four players each, so no player is repeated. A
    /// failure names its seed, which can then be played again.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Random_input_never_loses_or_duplicates_items(int seed) => Play(seed * 100, players: 4, frames: 3000);

    [LongFact]
    public void Random_input_of_hundreds_of_players_never_loses_or_duplicates_items() => Play(10_000, players: 500, frames: 4000);

    private static void Play(int firstSeed, int players, int frames)
    {
        for (var seed = firstSeed; seed < firstSeed + players; seed++)
        {
            using var journey = new Journey();
            new RandomPlayer(journey, seed).Play(frames);
        }
    }
}
