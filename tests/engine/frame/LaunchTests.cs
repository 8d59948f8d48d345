/*
 * Checks that launching runs the methods marked AtLaunch once, in the start-up scene, and that
 * only an object handed to Scenes.Keep is still there after the first scene is built.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class LaunchTests
{
    private static int launches;
    private static string? sceneAtLaunch;

    [Fact]
    public void Marked_operations_run_once_before_the_first_scene_and_what_they_keep_stays()
    {
        using var game = new SteppedGame();
        // The counter is static, so it is reset to count this launch alone.
        launches = 0;
        GameLoop.Launch(game.Host, "First");
        Assert.Equal((1, "Start"), (launches, sceneAtLaunch));
        Scenes.Build("First", () => { });
        game.StepFrames(1);
        Assert.NotNull(SceneObject.Find("Hub"));
        Assert.Null(SceneObject.Find("Left in the start-up scene"));
    }

    [AtLaunch]
    private static void Begin()
    {
        launches++;
        sceneAtLaunch = Scenes.Active.Name;
        Scenes.Keep(new SceneObject("Hub"));
        _ = new SceneObject("Left in the start-up scene");
    }

    [AtLaunch]
    private static void Fail()
    {
        // The counter is not negative here, so this always throws; Begin must still have run,
        // whichever of the two comes first.
        if (launches >= 0) throw new InvalidOperationException("One that fails does not keep the others from running.");
    }
}
