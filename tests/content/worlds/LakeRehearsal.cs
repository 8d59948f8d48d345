using System;
using System.Linq;
using Engine;
using Vimbrel.Content.W03;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class LakeRehearsal
{
    [Fact]
    public void Bridge_of_light_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L02");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W03_L02).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void Hero_cannot_walk_around_the_closed_gate()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L02");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z > -14.8f, "he has walked in");
        player.Wait(2.0);
        PlayerManager.Position = new Vector3(0f, 0f, 7.9f);
        player.Wait(0.2);
        Assert.InRange(Scout.Reach(Rehearsal.Hero).Max(static place => place.z), 8f, 9.4f);
    }

    [Fact]
    public void Objective_asks_for_a_blow_while_the_hero_waits_at_the_dark_lamp()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L02");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z > -14.8f, "he has walked in");
        player.Wait(2.0);
        PlayerManager.Position = new Vector3(0f, 0f, -1.4f);
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W03_GREATLAMP", "the hint", 8.0);
        player.StrikeFrom(0f, -1.4f, Vector3.Forward, static () => SceneObject.Find("Eyes")!.Get<LakeLight>()!.isLit, "the lamp is awake");
        Assert.Equal("OBJECTIVE_W03_02", ObjectiveManager.Objective);
    }

    [Fact]
    public void Objective_still_asks_for_the_light_after_the_hero_has_left_the_lake_and_come_back()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W03_L02");
        var player = new Rehearsal(game);
        player.Begin();
        SceneObject.Find("Objective OBJECTIVE_W03_LADY")!.Get<ObjectivePingable>()!.SetObjective();
        player.Enter(SceneEntryPoint.W03_L01_E02);
        player.Enter(SceneEntryPoint.W03_L02_E01);
        player.Begin();
        player.Wait(2.0);
        Assert.Equal("OBJECTIVE_W03_LADY", ObjectiveManager.Objective);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.z > -14.8f, "he has walked in");
        player.Go(0f, -13.1f);
        look("bank");
        player.Steer(Vector3.Forward);
        player.Until(static () => Rehearsal.Hero.z > -6f, "the lantern has led him half the way", 60.0);
        look("follows");
        player.Until(static () => Rehearsal.Hero.z > -1.9f, "he stands on the island", 60.0);
        player.StrikeFrom(0f, -1.4f, Vector3.Forward, static () => SceneObject.Find("Eyes")!.Get<LakeLight>()!.isLit, "the lamp is awake");
        player.Wait(1.0);
        look("awake");
        // From the east side, the hero lights the path of the lady, a character on the lake. She must not move, because enemies come out
        // next to the path.
        player.Go(1.3f, -1.3f);
        player.Go(2.5f, 0f);
        player.Until(static () => Deep.Ratacles.Count == 2, "they come out of the ink");
        player.Wait(1.5);
        Assert.True(SceneObject.Find("Lady")!.Transform.Position.x < -8.7f);
        player.Go(1.3f, -1.3f);
        player.Go(-1.3f, -1.2f);
        player.Go(-1.4f, 0f);
        player.Go(-4f, 0f);
        look("west");
        new Fencer(player).Fight(-4f, 0f, static () => Deep.Ratacles.Count == 0, "both are gone");
        player.Go(-1.4f, 0f);
        player.Go(-1.3f, -1.3f);
        player.Go(1.3f, -1.3f);
        player.Go(2.5f, 0f);
        player.Wait(3.0);
        look("makes room");
        player.Until(static () => SceneObject.Find("Moonlight")!.Get<LakeLight>()!.isLit, "the rose opens", 25.0);
        player.Wait(2.5);
        look("rose");
        player.Go(1.3f, 1.3f);
        player.Go(0f, 2.4f);
        player.Go(0f, 8f);
        look("gate");
        player.Steer(Vector3.Forward);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    private static RatacleSpawnerPingable Deep => SceneObject.Find("What lives in the dark")!.Get<RatacleSpawnerPingable>()!;
}
