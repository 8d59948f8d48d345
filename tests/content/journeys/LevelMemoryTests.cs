using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Levels that have been left must not remain in memory.</summary>
public sealed class LevelMemoryTests
{
    [Theory]
    [InlineData("W02_L03")]
    [InlineData("W02_L04")]
    public void Level_is_removed_from_memory_after_the_hero_has_left_it(string name)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(name);
        game.Step(3);
        var level = Remember();
        Travel(game, SceneEntryPoint.W02_L01_E01);
        Travel(game, SceneEntryPoint.W01_L02_E01);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        string[] held = [.. level.Where(static part => part.Part.IsAlive).Select(static part => part.Name).Order()];
        Assert.True(held.Length < level.Count / 100, $"{held.Length} of {level.Count}: {string.Join(", ", held)}");
    }

    private static List<(string Name, WeakReference Part)> Remember()
    {
        var parts = new List<Component>();
        SceneObject.FindAll(parts);
        return [.. parts.Where(static part => part.Object.Scene == Scenes.Active)
            .Select(static part => ($"{part.GetType().Name} {part.Object.Name}", new WeakReference(part)))];
    }

    private static void Travel(SteppedGame game, SceneEntryPoint entry)
    {
        SceneManager.LoadScene(entry, SceneManager.LoadMode.DirectTransition, doSave: true);
        game.StepUntil(() => SceneManager.EntryPoint == entry && !SceneManager.IsUnderWay && PlayerManager.PlayerManagerAndPlayerExists);
        game.Step(3);
    }
}
