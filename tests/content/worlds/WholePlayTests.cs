using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Plays the whole story, from the first evening to the last bow, like a player who closes the game after every room.</summary>
public sealed class WholePlayTests
{
    /// <summary>The rooms in the order of the story, each with its script, which ends with the exit to the next room.</summary>
    internal static readonly (string Room, Action<Rehearsal, Action<string>> Plays)[] Meadow =
    [
        ("W00_L01", AtticRehearsal.Play), ("W00_L00", SquareRehearsal.PlayEvening), ("W01_L01", OrchardRehearsal.Play),
        ("W01_L02", BurrowsRehearsal.Play), ("W01_L05", PondRehearsal.Play), ("W01_L03", MillHillRehearsal.Play),
        ("W01_L05", PondRehearsal.PlayRain), ("W01_L04", FlowerClockRehearsal.Play), ("W01_L05", PondRehearsal.PlayEvening),
        ("W01_L06", LoomRehearsal.Play), ("W00_L00", SquareRehearsal.PlayNight),
    ];

    internal static readonly (string Room, Action<Rehearsal, Action<string>> Plays)[] Town =
    [
        ("W02_L01", StationRehearsal.Play), ("W02_L02", GearStreetRehearsal.Play), ("W02_L03", LampWorksRehearsal.Play),
        ("W02_L02", GearStreetRehearsal.PlayHome), ("W02_L01", StationRehearsal.PlayOn), ("W02_L04", LockRehearsal.Play),
        ("W02_L05", WeighHouseRehearsal.Play), ("W02_L06", ChimneyRehearsal.Play),
    ];

    internal static readonly (string Room, Action<Rehearsal, Action<string>> Plays)[] Hollow =
        [("W03_L01", StairRehearsal.Play), ("W03_L02", LakeRehearsal.Play), ("W03_L03", StageRehearsal.Play)];

    private static readonly (string Room, Action<Rehearsal, Action<string>> Plays)[] Below = [("W00_L00", SquareRehearsal.PlaySmallHours)];
    private static readonly (string Room, Action<Rehearsal, Action<string>> Plays)[] Call = [("W00_L00", SquareRehearsal.PlayCall)];

    [LongFact]
    public void First_act_of_the_story_can_be_finished() => PlayAct(Meadow[..^1]);

    [LongFact]
    public void Second_act_of_the_story_can_be_finished() => PlayAct(Town);

    /// <summary>Plays from "New game" to the morning after the last bow. After every room the game is closed and continued.</summary>
    [LongFact]
    public void Whole_story_can_be_finished_if_the_game_is_restarted_in_every_room()
    {
        using var game = new SteppedGame();
        var saves = new KeptSaves();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_NEWGAME");
        foreach (var (room, plays) in (IEnumerable<(string, Action<Rehearsal, Action<string>>)>)[.. Meadow, .. Town, .. Below, .. Hollow,
            .. Call])
        {
            Arrive(game, room);
            saves.Keep();
            var player = new Rehearsal(game);
            if (room != "W00_L01")
            {
                player.Wait(3.0);
                player = Tomorrow(game);
            }

            plays(player, static _ => { });
            player.Steer(default);
        }

        Assert.Equal(3, VariableManager.Get(Variable.PhoneDefeatState));
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        saves.Write();
    }

    /// <summary>Saves images of all moments worth showing, to be judged by eye.</summary>
    [LongFact]
    public void Every_room_can_be_rendered_while_it_is_played()
    {
        foreach (var act in (ReadOnlySpan<(string, Action<Rehearsal, Action<string>>)[]>)[Hollow, Town, Meadow[..^1]])
        {
            var window = new ShutteredWindow(new SdlWindow("Rooms", new Vector2Int(1280, 720))) { IsShut = true };
            PlayAct(act, window);
        }
    }

    [LongFact]
    public void Third_act_of_the_story_can_be_finished() => PlayAct(Hollow);

    private static void PlayAct((string Room, Action<Rehearsal, Action<string>> Plays)[] act, ShutteredWindow? window = null)
    {
        using var game = new SteppedGame(window);
        WholeGame.Launch(act[0].Room);
        var player = new Rehearsal(game);
        foreach (var (room, plays) in act)
        {
            Arrive(game, room);
            plays(player, moment => Look($"{room}-{moment}"));
            player.Steer(default);
        }

        Arrive(game, "W00_L00");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);

        void Look(string name)
        {
            if (window is null) return;
            window.IsShut = false;
            game.StepFrames(1);
            Picture.OfScreen().Save(name);
            window.IsShut = true;
        }
    }

    /// <summary>Restarts the game and continues from the save.</summary>
    /// <param name="room">The room in which the game continues. Null for the current one.</param>
    internal static Rehearsal Tomorrow(SteppedGame game, string? room = null)
    {
        var current = Scenes.Active.Name;
        Application.Quit();
        game.StepFrames(1);
        // In the last frame, the hero may have gone through a door.
        if (!SceneManager.IsChangingScene) room ??= current;
        GameLoop.Begin(game.Host);
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_CONTINUE");
        Arrive(game, room);
        return new Rehearsal(game);
    }

    /// <summary>Waits until the hero has arrived in the given room, or in any, and leaves the map as soon as possible.</summary>
    internal static void Arrive(SteppedGame game, string? room = null)
    {
        for (var frames = 0; frames < 3600; frames++)
        {
            if (!SceneManager.IsUnderWay && (room is null ? SceneManager.IsLevelInGameWorld() : Scenes.Active.Name == room)) return;
            if (SceneManager.State == SceneManager.SceneState.TargetSceneReady) game.Host.FakeInput.Press(Key.Return);
            game.StepFrames(1);
            game.Host.FakeInput.Release(Key.Return);
        }

        throw new TimeoutException(
            $"The hero didn't reach {room ?? "a room"}, but is in {Scenes.Active}. {string.Join('\n', game.Log.TakeLast(5))}");
    }
}
