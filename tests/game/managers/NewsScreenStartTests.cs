/*
 * Checks how VimbrelLauncherBridge puts a news screen between the splash screen and the next
 * scene. Prepare writes the build metadata that decides whether the news is enabled, and creates
 * both components. If it is enabled, splash.OnComplete is set, and the tests call it with the step
 * that leads to the next scene. The bridge holds this step back until ReturnToGame is called or,
 * if nothing responds, until seven seconds have passed.
 */
using System;
using System.Collections.Generic;
using Engine;
using Quenby.Launcher;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;
using Version = QuenbyCore.Versioning.Version;

namespace Vimbrel.Tests;

/// <summary>Tests the transition from the splash screen to the launcher and the next scene.</summary>
public sealed class NewsScreenStartTests
{
    private const string Server = "https://example.org/news/";

    [Fact]
    public void News_screen_uses_the_players_language_and_volume()
    {
        using var game = new SteppedGame();
        var (bridge, _) = Prepare(game, ("QuenbyLauncher", true), ("RetailDemo", "spring"), ("LowViolence", false));
        var options = SaveManager.Configuration;
        (options.VolumeMaster.Value, options.VolumeMusic.Value, options.VolumeSFX.Value) = (0.5f, 0.8f, 1f);
        options.Language.Value = Language.Farsi;
        Assert.True(bridge.Initialize().IsCompletedSuccessfully);
        // LowViolence is missing because its value is false, while RetailDemo counts with a text
        // as its value. The sorted set gives the tags a fixed order for the comparison.
        Assert.Equal([VimbrelLauncherBridge.ServerKey, "QuenbyLauncher", "RetailDemo"], new SortedSet<string>(bridge.Tags));
        // Both volumes are multiplied by the master volume: 0.5 * 0.8 = 0.4 for music and 0.5 * 1
        // = 0.5 for effects.
        Assert.Equal(("fa", "https://example.org/news/v2", new AudioVolumes(0.4f, 0.5f), true),
            (bridge.Language.Name, bridge.ServerPath, bridge.AudioVolumes, bridge.IsLauncherEnabled));
        // A number that stands for no known language must fall back to English.
        Assert.Equal("en", VimbrelLauncherBridge.VimbrelLanguageToCulture((Language)99).Name);
    }

    [Fact]
    public void Closing_the_news_screen_opens_the_next_scene_only_once()
    {
        using var game = new SteppedGame();
        var (bridge, splash) = Prepare(game, ("QuenbyLauncher", true));
        int opened = 0, wentOn = 0;
        bridge.ActivateNews += () => opened++;
        splash.OnComplete!(() => wentOn++);
        // Ten seconds are longer than the limit of seven, which must not apply once a handler has
        // opened the news.
        game.Step(10.0);
        Assert.Equal((1, 0, true), (opened, wentOn, InputManager.QuenbyNewsActive));

        // A handler that is added while the news is already open must still be called. If the player returns to the game twice, only the
        // first return may continue with the next scene.
        bridge.ActivateNews += () => opened++;
        bridge.ReturnToGame();
        bridge.ReturnToGame();
        Assert.Equal((2, 1, false), (opened, wentOn, InputManager.QuenbyNewsActive));
        // The news has been shown already, so a second completion must go straight on without
        // opening it again.
        splash.OnComplete!(() => wentOn++);
        Assert.Equal((2, 2), (opened, wentOn));
    }

    [Fact]
    public void Opening_the_next_scene_can_be_retried_after_a_failure()
    {
        using var game = new SteppedGame();
        var (bridge, splash) = Prepare(game, ("QuenbyLauncher", true));
        var tries = 0;
        splash.OnComplete!(() =>
        {
            if (++tries == 1) throw new InvalidOperationException("This is a test exception.");
        });
        // The step to the next scene must stay pending when it throws, or the second call would
        // have nothing left to run.
        Assert.Throws<InvalidOperationException>(bridge.ReturnToGame);
        bridge.ReturnToGame();
        Assert.Equal(2, tries);
    }

    [Fact]
    public void Game_starts_after_seven_seconds_if_the_news_screen_does_not_respond()
    {
        using var game = new SteppedGame();
        var (_, splash) = Prepare(game, ("QuenbyLauncher", true));
        var wentOn = 0;
        // Nothing listens to ActivateNews here, so the time limit applies: the game still waits at
        // 6.9 s and has gone on at 7.1 s.
        splash.OnComplete!(() => wentOn++);
        game.Step(6.9);
        Assert.Equal(0, wentOn);
        game.Step(0.2);
        Assert.Equal((1, false), (wentOn, InputManager.QuenbyNewsActive));
    }

    [Theory]
    [InlineData("QuenbyLauncher", false, Server)]
    [InlineData("quenbylauncher", true, Server)]
    [InlineData("QuenbyLauncher", true, "")]
    [InlineData("Other", true, Server)]
    public void Disabled_news_screen_does_not_delay_the_start(string key, bool value, string server)
    {
        using var game = new SteppedGame();
        // Prepare writes its default server first and these entries after it, so the server given
        // here replaces the default.
        var (bridge, splash) = Prepare(game, (key, value), (VimbrelLauncherBridge.ServerKey, server));
        Assert.Null(splash.OnComplete);
        Assert.False(bridge.IsLauncherEnabled);
    }

    [Fact]
    public void Keys_pressed_at_the_same_time_are_handled_in_a_fixed_order()
    {
        using var game = new SteppedGame();
        var (bridge, _) = Prepare(game, ("QuenbyLauncher", true));
        var heard = new List<InputNavigation>();
        bridge.Navigate += heard.Add;
        game.StepFrames(1);
        foreach (var key in (Key[])[Key.Escape, Key.UpArrow, Key.LeftArrow]) game.Host.FakeInput.Press(key);
        // Three frames pass, but each key may be heard only once, and in an order that differs
        // from that of the presses.
        game.StepFrames(3);
        Assert.Equal([InputNavigation.Left, InputNavigation.Up, InputNavigation.Back], heard);
    }

    /// <summary>Creates the bridge and the splash screen for a build with the given metadata.</summary>
    private static (VimbrelLauncherBridge Bridge, SplashScreen Splash) Prepare(SteppedGame game, params (string Key, object Value)[] notes)
    {
        var metadata = new Metadata();
        metadata.Lookup[VimbrelLauncherBridge.ServerKey] = MetadataBase.Data.Of(Server);
        foreach (var (key, value) in notes) metadata.Lookup[key] = MetadataBase.Data.Of(value);
        var record = new Version();
        record.SetVersion("Vimbrel", null, null, null, null, null, null, null, null, default, "host", metadata);
        // The record must be provided before Build, because the bridge takes its settings from
        // this metadata when it is created.
        Resources.Provide(Version.VERSION_RESOURCE_PATH, record);
        return game.Build(static () =>
        {
            var splash = new SceneObject("Splash").Add<SplashScreen>();
            // The splash screen doesn't run, because the tests call its OnComplete callback themselves.
            splash.Enabled = false;
            return (new SceneObject("Bridge").Add<VimbrelLauncherBridge>(), splash);
        });
    }
}
