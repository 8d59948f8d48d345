using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class MillHillRehearsal
{
    [Fact]
    public void Mill_hill_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L03");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        // He has the acorn, so he isn't asked to climb up again when he comes back.
        player.Arrive();
        player.Enter(SceneEntryPoint.W01_L03_E01);
        player.Wait(3.0);
        Assert.Equal("OBJECTIVE_W01_03", ObjectiveManager.Objective);
        new Crossings(player, SceneIdentifier.W01_L03).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void Hero_is_never_cut_off_from_the_crank_when_the_steam_returns()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L03");
        var player = new Rehearsal(game);
        player.Begin();
        player.Go(5f, 2.8f);
        PlayerManager.Position = SceneObject.Find("Red crank")!.Transform.Position + new Vector3(2.4f, 0f, -1f);
        Turn(player, "Red wheel", 15.6f, 8f, 3);
        player.HoldUse(static () => !PlayerManager.IsIdle, "he turns the crank once too often");
        for (var i = 0; i < 4; i++) player.Dart(3f, 8f);
        player.Wait(2.0);
        Assert.True(Rehearsal.Hero.x > 11f, $"The hero is at {Rehearsal.Hero}.");

        // Earlier versions saved the hero behind the steam.
        PlayerManager.Position = Rehearsal.Hero with { x = 5f };
        player.GoBack();
        Assert.True(Rehearsal.Hero.x > 11f, $"After loading, the hero is at {Rehearsal.Hero}.");
    }

    /// <summary>The wheel only blows while it rests, so no steam comes when it is turned past the upper path.</summary>
    [Fact]
    public void Upper_path_is_open_after_the_wheel_was_turned_past_it_without_a_stop()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L03");
        var player = new Rehearsal(game);
        player.Begin();
        PlayerManager.Position = SceneObject.Find("Red crank")!.Transform.Position + new Vector3(2.4f, 0f, -1f);
        Turn(player, "Red wheel", 15.6f, 8f, 3);
        player.HoldUse(static () => Air("Red wheel").z > 0.7f, "the wheel blows away from the viewer");
        player.Wait(2.5);
        player.Go(8f, 8f);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        look("hill");
        Assert.InRange(Arena.All<Cloud>().Count(static cloud =>
            CameraManager.Camera!.WorldToViewport(cloud.Transform.Position) is { x: > 0f and < 1f, y: > 0.8f and < 1f }), 3, 9);
        player.Until(static () => PlayerManager.Interact!.NearestInteractable?.Name == "Orange crank", "he can use the first crank at once",
            1.0);
        Turn(player, "Orange wheel", 4.5f, 2.9f, 1);
        Assert.True(Air("Orange wheel").x > 0.99f, "the air is seen where it blows");
        player.Go(9f, 2.8f);
        player.Go(18f, 3f);
        player.Go(18f, 8f);
        Turn(player, "Red wheel", 15.6f, 8f, 3);
        SaveManager.Instance.Save(force: true);
        player.Fall();
        player.Go(18f, 8f);
        player.Go(18f, 3f);
        player.Go(9f, 2.8f);
        Turn(player, "Orange wheel", 4.5f, 2.9f, 3);
        player.Go(9f, 2.8f);
        player.Go(18f, 3f);
        player.Go(18f, 8f);
        player.Go(6f, 8f);
        player.Go(6f, 13f);
        player.Go(11.5f, 13f);
        player.Use();
        player.Until(static () => InventoryManager.Instance!.ContainsInventoryItem(InventoryItemType.NUT), "the acorn is in the bag");
        Assert.All(Arena.All<Cloud>(), static cloud =>
            Assert.InRange(CameraManager.Camera!.WorldToViewport(cloud.Transform.Position).y, 0.8f, 1.1f));
        look("top");
        player.Go(3f, 12.7f);
        player.Steer(Vector3.Left);
        player.Until(static () => Rehearsal.Hero.x < 2f, "he is on the slide");
        player.Steer(default);
        player.Until(static () => Rehearsal.Hero.z < 5f && PlayerManager.IsIdle, "he has slid down");
        player.Go(2f, 2.8f);
        player.Steer(Vector3.Left);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    private static void Turn(Rehearsal player, string wheel, float x, float z, int quarters)
    {
        for (var tries = 0; quarters > 0 && tries < 10; tries++)
        {
            var before = Air(wheel);
            player.Go(x, z);
            player.HoldUse(static () => !PlayerManager.IsIdle, "he holds the crank");
            player.Wait(2.5);
            // An attack on the way to the crank may have kept the hero from using it, so the turn only counts if the wheel has moved.
            if (Vector3.Dot(before, Air(wheel)) < 0.5f) quarters--;
        }
    }

    private static Vector3 Air(string wheel) => SceneObject.Find(wheel)!.Transform.Find("Mill/Model/Air")!.Forward;
}
