using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>The play from the first evening to the last bow, as one player plays it who closes the game after every room.</summary>
public sealed class WholePlayTests
{
    /// <summary>Each room in the order of the story, and what he does there. He leaves it towards the next one.</summary>
    private static readonly (string Room, Action<Rehearsal> Plays)[] Town =
    [
        ("W02_L01", static player => StationRehearsal.Play(player, Nobody)), ("W02_L02",
            static player => GearStreetRehearsal.Play(player, Nobody)),
        ("W02_L03", static player => LampWorksRehearsal.Play(player, Nobody)), ("W02_L02", GearStreetRehearsal.PlayHome),
        ("W02_L01", StationRehearsal.PlayOn), ("W02_L04", static player => LockRehearsal.Play(player, Nobody)),
        ("W02_L05", static player => WeighHouseRehearsal.Play(player, Nobody)), ("W02_L06",
            static player => ChimneyRehearsal.Play(player, Nobody)),
    ];

    private static readonly (string Room, Action<Rehearsal> Plays)[] Hollow =
    [
        ("W03_L01", static player => StairRehearsal.Play(player, Nobody)), ("W03_L02", static player => LakeRehearsal.Play(player, Nobody)),
        ("W03_L03", static player => StageRehearsal.Play(player, Nobody)),
    ];

    [LongFact]
    public void The_town_is_played_from_its_station_to_six_o_clock() => PlayAct(Town);

    [LongFact]
    public void The_hollow_is_played_from_its_stair_to_the_morning() => PlayAct(Hollow);

    private static void PlayAct((string Room, Action<Rehearsal> Plays)[] act)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(act[0].Room);
        var player = new Rehearsal(game);
        foreach (var (room, plays) in act)
        {
            Arrive(game, room);
            plays(player);
            player.Steer(default);
        }

        Arrive(game, "W00_L00");
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    /// <summary>Waits until he stands in a room. On the map he goes on as soon as he may.</summary>
    private static void Arrive(SteppedGame game, string room)
    {
        for (var frames = 0; frames < 3600; frames++)
        {
            if (Scenes.Active.Name == room && !SceneManager.IsUnderWay) return;
            if (SceneManager.State == SceneManager.SceneState.TargetSceneReady) game.Host.FakeInput.Press(Key.Return);
            game.StepFrames(1);
            game.Host.FakeInput.Release(Key.Return);
        }

        throw new TimeoutException($"He never came to {room}, and is in {Scenes.Active}. {string.Join('\n', game.Log.TakeLast(5))}");
    }

    private static void Nobody(string moment)
    {
    }
}
