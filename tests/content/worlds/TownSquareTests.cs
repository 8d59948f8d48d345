using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Plays the built game from its start, without a window.</summary>
public sealed class TownSquareTests
{
    [Fact]
    public void Town_square_leaks_no_memory_in_ten_minutes()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        game.Step(1.0);
        var hero = SceneObject.Find("Hero")!.Transform;
        hero.Object.Add<Stroll>();
        // The music is decoded gradually and needs more memory until it has been played once.
        game.Step(240.0);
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

    [Theory]
    [InlineData(800, 600)]
    [InlineData(2560, 1080)]
    [InlineData(3840, 1080)]
    [InlineData(320, 240)]
    [InlineData(720, 1280)]
    public void Level_name_and_hero_are_visible_at_every_aspect_ratio(int width, int height)
    {
        using var game = new SteppedGame();
        Display.SetResolution(width, height, fullScreen: false);
        WholeGame.Launch("W00_L00");
        game.Step(1.0);

        var letters = new List<MeshRenderer>();
        SceneObject.Find("Name")!.GetAllInChildren(letters);
        Assert.All(letters.SelectMany(static letter => (Vector3[])[letter.Bounds.Min, letter.Bounds.Max]),
            static corner => Assert.InRange(Camera.Main!.WorldToViewport(corner).x, 0f, 1f));

        var hero = SceneObject.Find("Hero")!.Transform;
        hero.Object.Add<Stroll>();
        for (var second = 0; second < 45; second++)
        {
            game.Step(1.0);
            foreach (var part in (Vector3[])[hero.Position, hero.Position + Vector3.Up * 1.4f])
            {
                var seen = Camera.Main!.WorldToViewport(part);
                Assert.InRange(seen.x, 0.05f, 0.95f);
                Assert.InRange(seen.y, 0.05f, 0.95f);
            }
        }
    }
}
