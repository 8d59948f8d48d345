using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class MainMenuTests
{
    [Fact]
    public void Look()
    {
        using var game = new SteppedGame(new SdlWindow("Menu", new Vector2Int(1280, 720)));
        game.Host.Arguments = ["vimbrel", "MainMenu"];
        WholeGame.Launch();
        game.Step(1.0);
        Picture.OfScreen().Save("menu-main");
        Press(game, Key.S);
        Press(game, Key.Return);
        game.Step(0.5);
        Picture.OfScreen().Save("menu-settings");
        Press(game, Key.S);
        Press(game, Key.Return);
        game.Step(0.5);
        Picture.OfScreen().Save("menu-sound");
        foreach (var entry in game.Log.Where(static entry => entry.Level != LogLevel.Info)) Console.WriteLine(entry);
    }

    [Fact]
    public void Pause()
    {
        using var game = new SteppedGame(new SdlWindow("Menu", new Vector2Int(1280, 720)));
        WholeGame.Launch();
        game.Step(0.5);
        IngameUIManager.EnsureExistence();
        InputManager.EnsureExistence();
        game.StepFrames(5);
        System.IO.File.WriteAllText("/tmp/dbg", $"{PersistentUIManager.Instance} {PersistentUIManager.Instance?.buttonHintsBundle} {ButtonHintUtility.DeviceMappings.Count} {PersistentUIManager.Instance?.buttonHintsBundle!.IsLoaded} {string.Join("\n", game.Log)}");
        Press(game, Key.Escape);
        game.Step(0.4);
        Picture.OfScreen().Save("menu-pause");
        Press(game, Key.S);
        Press(game, Key.S);
        Press(game, Key.S);
        Press(game, Key.Return);
        game.Step(0.3);
        Picture.OfScreen().Save("menu-question");
        foreach (var entry in game.Log.Where(static entry => entry.Level != LogLevel.Info)) Console.WriteLine(entry);
    }

    private static void Press(SteppedGame game, Key key)
    {
        game.Host.FakeInput.Press(key);
        game.StepFrames(1);
        game.Host.FakeInput.Release(key);
        game.StepFrames(6);
    }
}
