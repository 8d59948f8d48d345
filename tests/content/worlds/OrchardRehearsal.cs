using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class OrchardRehearsal
{
    [Fact]
    public void Orchard_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W01_L01).WalkAll().TurnBack();
        player.ReopenAll();
    }

    [Fact]
    public void Charged_attack_also_cuts_down_apples_behind_the_hero()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > 6f, "he has walked in");
        player.Go(9.5f, 5f);
        player.Face(8.5f, 3.5f);
        player.HoldBlow();
        Assert.All((string[])["Apple 1", "Apple 2"], static apple => Assert.True(Place(apple).Position.y < 0.5f, apple));
    }

    [Fact]
    public void Hero_also_collects_a_star_that_lies_just_behind_him()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > 6f, "he has walked in");
        var stars = new List<XPOrb>();
        player.StrikeFrom(8.5f, 4.5f, Vector3.Back, () =>
        {
            SceneObject.FindAll(stars);
            return stars.Count > 0;
        }, "stars spill out of the apple");
        player.Go(6.5f, 6.5f);
        SceneObject.FindAll(stars);
        var star = stars.First(static star => star.CanBeCollected);
        star.Position = Rehearsal.Hero + Vector3.Back * 1.1f;
        player.Until(() => !star.CanBeCollected, "it is his", 0.5);
    }

    [Fact]
    public void No_heart_lands_between_the_flowers_of_the_ring()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01");
        game.Step(1.0);
        foreach (var spill in Arena.All<OrbSpawnPingable>())
            if (spill.Name.StartsWith("Flower", StringComparison.Ordinal)) spill.Spawn(10);
        game.Step(1.0);
        var hearts = Arena.All<HealthOrb>();
        Assert.Equal(70, hearts.Count);
        var middle = new Vector3(55.5f, 0f, 7.6f);
        Assert.All(hearts, heart => Assert.True(VectorUtility.DistanceXZ(heart.Position, middle) > 0.9f, $"{heart.Position}"));
    }

    [Fact]
    public void Hint_about_spiders_ends_with_the_fight()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > 6f, "he has walked in");
        PlayerManager.Health!.isInvulnerable = true;
        player.Go(16f, 5.5f);
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W00_DODGE", "he is told to dodge");
        new Fighter(player).Fight(16f, 5.5f, IsQuiet, "the lawn is free");
        Assert.Equal("OBJECTIVE_W01_01", ObjectiveManager.Objective);
    }

    [Fact]
    public void Spider_nest_stays_damaged_after_the_hero_has_died()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L01");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > 6f, "he has walked in");
        // The hero can't be hurt here, because the enemies don't matter for this test.
        PlayerManager.Health!.isInvulnerable = true;
        player.Go(35.6f, 7.1f);
        player.StrikeFrom(35.6f, 7.1f, Vector3.Forward, static () => Place("Plank").Forward.y < 0.2f, "the bridge lies");
        player.Go(42f, 6f);
        player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W01_NEST", "he is asked for the nest", 6.0);
        // Players must see from the first hit on that attacking the nest has an effect.
        player.StrikeFrom(44.5f, 8.4f, Vector3.Forward, static () => Blows() > 0, "the nest is struck");
        player.Until(static () => Place("Web gate").Position.y > 0.05f, "the web has risen by a notch", 1.0);
        player.StrikeFrom(44.5f, 8.4f, Vector3.Forward, static () => Blows() == 5, "the nest is torn");
        PlayerManager.Health.isInvulnerable = false;
        player.Fall();
        Assert.Equal(5, Blows());

        // When the hero died, the nest was out of his reach. After the last save has been loaded, the nest must come down again, so that he
        // can hit it.
        PlayerManager.Health!.isInvulnerable = true;
        player.StrikeFrom(44.5f, 8.4f, Vector3.Forward, static () => Place("Web gate").Position.y > 2.3f, "the nest has fallen");
        Assert.Equal("OBJECTIVE_W01_01", ObjectiveManager.Objective);

        static int Blows() => SceneObject.Find("Blows at the nest")!.Get<PingableCounterMultipleTargets>()!.counterCurrent;
    }

    [Fact]
    public void Spider_nest_shows_its_tears_until_the_level_is_restarted()
    {
        using var game = new SteppedGame();
        FirstVisit.Begin(game, SceneEntryPoint.W01_L01_E01);
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.CanWalk, "he has walked in");
        Assert.Equal((false, false), Tears());
        Strike(5);
        Assert.Equal((true, false), Tears());
        player.GoBack();
        Assert.Equal((true, false), Tears());
        Strike(5);
        Assert.Equal((false, true), Tears());
        player = WholePlayTests.Tomorrow(game);
        Assert.Equal((false, true), Tears());
        IngameUIManager.PauseMenu!.ActivateMenu();
        player.Wait(0.1);
        SceneObject.Find("Restart")!.Get<SceneLoaderPingable>()!.LoadScene();
        WholePlayTests.Arrive(game);
        Assert.Equal((false, false), Tears());

        void Strike(int times)
        {
            for (var i = 0; i < times; i++)
            {
                SceneObject.Find("A blow at the nest")!.Get<PingableRelay>()!.AppearPinged(null, new PingParameter());
                player.Wait(0.1);
            }
        }

        static (bool First, bool Second) Tears() =>
            (SceneObject.Find("First tear") is not null, SceneObject.Find("Second tear") is not null);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk && Rehearsal.Hero.x > 6f, "he has walked in");
        var fighter = new Fighter(player);
        player.Go(16f, 5.5f);
        player.Wait(3.0);
        fighter.Fight(16f, 5.5f, IsQuiet, "the first lawn is free");
        player.Go(28.5f, 5.5f);
        player.Wait(3.0);
        fighter.Fight(28.5f, 5.5f, IsQuiet, "the second lawn is free");
        player.Go(35.6f, 7.1f);
        player.StrikeFrom(35.6f, 7.1f, Vector3.Forward, static () => Place("Plank").Forward.y < 0.2f, "the bridge lies");
        player.Go(39.6f, 6f);
        look("tree");
        fighter.Fight(44.5f, 8.4f, static () => Place("Web gate").Position.y > 2.3f, "the nest has fallen", Vector3.Forward);
        look("fallen");
        player.Go(54.5f, 5.5f);
        player.Steer(Vector3.Right);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    private static bool IsQuiet() => SpiderManager.Instance.ActiveSpiders.Count == 0;
    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
