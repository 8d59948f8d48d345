using System;
using System.IO;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Content;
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
        var collections = GC.CollectionCount(2);

        int rounds = 0, minutes = 0;
        for (var wasAbove = hero.Position.y > 0.7f; minutes < 9; minutes++)
        {
            for (var second = 0; second < 60; second++)
            {
                game.Step(1.0);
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

    [Fact]
    public void A_level_whose_floors_do_not_meet_stops_the_build()
    {
        using var game = new SteppedGame();
        var workshop = new Workshop(Path.Combine(game.Host.DataFolder, "identifiers.txt"));
        var error = Assert.Throws<InvalidDataException>(() => workshop.Add(new Torn()));
        Assert.StartsWith("Torn: The walkable floor of \"Ramp\"", error.Message);
    }

    /// <summary>A ramp that runs through the middle of a floor.</summary>
    private sealed class Torn : Level
    {
        public override string Name => "Torn";

        public override void Build()
        {
            Walkable.Walk("Floor", 0, new(0f, 0f, 0f), new(0f, 0f, 9f), new(9f, 0f, 9f), new(9f, 0f, 0f));
            Walkable.Walk("Ramp", 0, new(3f, -1f, 3f), new(3f, 1f, 6f), new(5f, 1f, 6f), new(5f, -1f, 3f));
        }
    }
}
