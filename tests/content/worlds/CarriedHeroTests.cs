using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Content.W03;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Tests rides, in which the hero is carried, for example by a swan. He must reach the end of the ride even if the game is closed on the
/// way.
/// </summary>
public sealed class CarriedHeroTests
{
    /// <summary>
    /// A tested ride: the entrance of its room, the actions before the ride, the action that starts it, a check whether it is over, and the
    /// name of the object that the hero uses to start it.
    /// </summary>
    private sealed record Way(
        SceneEntryPoint Entry, Action<Rehearsal> Prepares, Action<Rehearsal> SetsOut, Func<bool> IsOver, string? Thing = null);

    [Theory]
    [InlineData("swan", 0.45, 3.0)]
    [InlineData("banister", 0.8)]
    [InlineData("slide", 1.0)]
    [InlineData("star", 2.0)]
    [InlineData("hat", 4.0)]
    [InlineData("bars", 1.5)]
    public void Hero_being_carried_still_arrives_if_the_game_is_restarted_on_the_way(string way, params double[] moments) =>
        RideTwice(way, moments);

    [LongTheory]
    [InlineData("swan", 0.1, 0.25, 0.35, 0.55, 1.0, 6.0)]
    [InlineData("banister", 0.1, 0.25, 0.35, 0.55, 0.8, 4.0)]
    [InlineData("slide", 0.1, 0.3, 1.0, 2.0, 2.5)]
    [InlineData("star", 0.3, 1.0, 2.0, 2.6, 3.2)]
    [InlineData("hat", 1.0, 1.6, 2.5, 4.0, 10.0)]
    [InlineData("bars", 0.5, 1.5, 8.0, 24.0)]
    public void Hero_being_carried_still_arrives_if_the_game_is_restarted_at_any_moment(string way, params double[] moments) =>
        RideTwice(way, moments);

    /// <summary>In older versions, the wind-up man sat down again when a save from the ride home was loaded, but still held the hero.</summary>
    [Fact]
    public void Hero_held_above_the_ditch_by_an_older_version_is_carried_home()
    {
        var way = Find("hat");
        using var game = new SteppedGame();
        var player = Begin(game, way);
        way.SetsOut(player);
        player.Wait(4.0);
        TrainManStateController.PerformAction(TrainManStateController.TrainManAction.PutDown);
        SceneObject.Find("Wind-up man")!.Get<ControlledTransform>()!.WarpPosition(SceneObject.Find("Crossing seat")!.Transform.Position);
        player.Wait(3.0);
        WholePlayTests.Tomorrow(game).Until(way.IsOver, "he has come home", 60.0);
    }

    /// <summary>
    /// Another player state can prevent a ride just after the hero has jumped onto the object. He must then be able to start it again.
    /// </summary>
    [Theory]
    [InlineData("swan")]
    [InlineData("banister")]
    public void Hero_can_retry_a_failed_jump_onto_a_swan_or_banister(string name)
    {
        var way = Find(name);
        using var game = new SteppedGame();
        var player = WalkIn(game, way);
        Thing(way.Thing!).CanBeUsed = true;
        way.SetsOut(player);
        player.Until(static () => PlayerManager.InState(PlayerState.Jumping), "he leaps");
        PlayerManager.AddState(PlayerState.Waiting);
        player.Wait(8.0);
        PlayerManager.RemoveState(PlayerState.Waiting);
        player.Wait(8.0);
        way.SetsOut(player);
        player.Until(way.IsOver, "he has come over", 60.0);
    }

    [Fact]
    public void Hero_can_try_again_after_failing_to_start_down_the_slide()
    {
        var way = Find("slide");
        using var game = new SteppedGame();
        var player = WalkIn(game, way);
        PlayerManager.AddState(PlayerState.Interacting);
        PlayerManager.Position = new Vector3(1.5f, 3.21f, 12.6f);
        player.Wait(3.0);
        PlayerManager.RemoveState(PlayerState.Interacting);
        player.Until(static () => Stands(3.2f, 12.8f) && Rehearsal.Hero.x > 2.5f, "he has leapt back", 8.0);
        way.SetsOut(player);
        player.Until(way.IsOver, "he has come down", 10.0);
    }

    private static Rehearsal WalkIn(SteppedGame game, Way way)
    {
        WholeGame.Launch("W00_L99");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && !SceneManager.IsUnderWay, "he is there");
        player.Enter(way.Entry);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        return player;
    }

    /// <summary>Starts a new game, and lets the hero enter the room of a ride.</summary>
    private static Rehearsal Begin(SteppedGame game, Way way)
    {
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_NEWGAME");
        WholePlayTests.Arrive(game, "W00_L01");
        var player = new Rehearsal(game);
        way.Prepares(player);
        player.Enter(way.Entry);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        return player;
    }

    private static void RideTwice(string name, double[] moments)
    {
        var way = Find(name);
        foreach (var moment in moments)
        {
            using var game = new SteppedGame();
            var player = Begin(game, way);
            // Enables the object, as earlier events in the story would have done.
            if (way.Thing is { } thing) Thing(thing).CanBeUsed = true;
            way.SetsOut(player);
            player.Wait(moment);
            SaveManager.Instance.Save(force: true);
            player.Wait(0.05);

            player = WholePlayTests.Tomorrow(game);
            player.Wait(3.0);
            try
            {
                // After the save has been loaded, the hero may stand in front of the object again. He then starts the ride once more.
                if (PlayerManager.IsIdle && !way.IsOver()) way.SetsOut(player);
                player.Until(way.IsOver, "he has come over", 60.0);
            }
            catch (TimeoutException fault)
            {
                throw new TimeoutException($"{name}, saved after {moment} s: {fault.Message}", fault);
            }
        }
    }

    private static Way Find(string name) => name switch
    {
        "swan" => new(SceneEntryPoint.W01_L05_E01, static _ => { }, static player => Take(player, "Swan of the hill, near side"),
            static () => Stands(32f, 15.4f), "Swan of the hill, near side"),
        "banister" => new(SceneEntryPoint.W03_L01_E01, static _ => { }, static player => Take(player, "Top of the banister"),
            static () => Stands(-4f, 2f), "Top of the banister"),
        "slide" => new(SceneEntryPoint.W01_L03_E01, static _ => { }, static player =>
        {
            PlayerManager.Position = new Vector3(3f, 3.21f, 12.7f);
            player.Wait(0.3);
            player.Steer(Vector3.Left);
            player.Until(static () => PlayerManager.InState(PlayerState.Sliding), "he slides");
            player.Steer(default);
        }, static () => Stands(1.5f, 3.9f)),
        "star" => new(SceneEntryPoint.W00_L00_E01, static _ => VariableManager.Set(Variable.PlagueDefeated, 1),
            static player => Take(player, "Star"), static () => SceneManager.Scene == SceneIdentifier.W03_L01),
        "hat" => new(SceneEntryPoint.W02_L02_E02, static _ => VariableManager.Set(Variable.W02_TrainManPositionID, 5),
            static player => player.Go(32.5f, 8f), static () => SceneManager.Scene == SceneIdentifier.W02_L01),
        "bars" => new(SceneEntryPoint.W03_L03_E01, static _ => { }, static player =>
        {
            if (Rehearsal.Hero.x < StageRide.Begins) player.Go(-55f, 0f);
        },
            static () => Rehearsal.Hero.x > -16f),
        _ => throw new ArgumentOutOfRangeException(nameof(name)),
    };

    private static void Take(Rehearsal player, string name)
    {
        var used = Thing(name);
        PlayerManager.Position = used.Get<Interactable>()!.interactNodesParent!.GetChild(0).Position;
        player.Wait(0.5);
        player.Until(() => used.CanBeUsed, $"he may take hold of {name}");
        player.Use();
    }

    private static Useable Thing(string name)
    {
        var things = new List<Useable>();
        SceneObject.FindAll(things);
        return things.Find(thing => thing.Name == name)!;
    }

    private static bool Stands(float x, float z) =>
        PlayerManager.IsIdle && ((Rehearsal.Hero - new Vector3(x, 0f, z)) with { y = 0f }).Length < 1.5f;
}
