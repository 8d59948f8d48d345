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

    private static void Press(SteppedGame game, Key key)
    {
        game.Host.FakeInput.Press(key);
        game.StepFrames(1);
        game.Host.FakeInput.Release(key);
        game.StepFrames(6);
    }
}
