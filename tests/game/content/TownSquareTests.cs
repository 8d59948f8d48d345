/*
 * Runs the packaged game for a minute to settle, then samples memory and plays nine more minutes
 * in one-second steps. Rounds are counted from the hero's height, which shows that the scene
 * really kept moving. At the end the memory, round count and log are checked.
 */
using System;
using System.IO;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

/// <summary>The built game from its start, without a window.</summary>
public sealed class TownSquareTests
{
    [Fact]
    public void Ten_minutes_of_the_town_square_leave_nothing_behind()
    {
        using var game = new SteppedGame();
        PackagedData.Initialize(Path.Combine(AppContext.BaseDirectory, "Game"));
        AssetManager.OnApplicationLaunch();
        game.Step(60.0);
        var hero = SceneObject.Find("Hero")!.Transform;
        var before = GC.GetTotalMemory(forceFullCollection: true);
        // Read after the forced collection above and compared before the next one, because a
        // forced collection raises this count too.
        var collections = GC.CollectionCount(2);

        int rounds = 0, minutes = 0;
        for (var wasAbove = hero.Position.y > 0.7f; minutes < 9; minutes++)
        {
            for (var second = 0; second < 60; second++)
            {
                game.Step(1.0);
                // Two thresholds stop jitter from adding rounds: a hero above 0.7 stays "above"
                // until it sinks to 0.1 or lower.
                var isAbove = wasAbove ? hero.Position.y > 0.1f : hero.Position.y > 0.7f;
                if (isAbove && !wasAbove) rounds++;
                wasAbove = isAbove;
            }
        }

        Assert.Equal(collections, GC.CollectionCount(2));
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 256 * 1024);
        Assert.InRange(rounds, 15, 30);
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
    }
}
