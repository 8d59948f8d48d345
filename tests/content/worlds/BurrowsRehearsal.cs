using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class BurrowsRehearsal
{
    private static readonly string[] Three = ["Rat 3", "Rat 4", "Rat 5"];

    [Fact]
    public void Burrows_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L02");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        new Crossings(player, SceneIdentifier.W01_L02).WalkAll().TurnBack();
        player.ReopenAll();
    }

    /// <summary>The hero stands in the arena, at the ditch, or in the niche with the hidden chest.</summary>
    [Theory]
    [InlineData(34.6f, 8f)]
    [InlineData(33.4f, 8f)]
    [InlineData(36.5f, 12.2f)]
    public void Crank_can_be_used_after_all_three_rats_are_beaten(float x, float z)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L02");
        var player = new Rehearsal(game);
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        player.Go(7f, 8f);
        PlayerManager.Health!.isInvulnerable = true;
        PlayerManager.Position = new Vector3(34.6f, 0f, 8f);
        player.Until(static () => CombatManager.InCombat, "the fight begins");
        PlayerManager.Position = new Vector3(x, 0f, z);
        player.Until(static () =>
        {
            foreach (var name in Three)
                if (SceneObject.Find(name)!.Get<Rat>() is { IsHarmable: true } rat) rat.ReceiveDamage(9, null, DamageType.PlayerSword);
            return Sleep(Three);
        }, "all three sleep", 60.0);
        player.Wait(1.0);
        Assert.True(SceneObject.Find("Crank of the lid")!.Get<Useable>()!.CanBeUsed);
    }

    [Fact]
    public void Hint_against_sneezes_comes_in_time_and_ends_with_the_fight()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L02");
        var player = new Rehearsal(game);
        player.Begin();
        IsWarned();
        // After a death, the player gets the hint again.
        player.Fall();
        IsWarned().ReceiveDamage(9, null, DamageType.PlayerSword);
        Assert.Equal("OBJECTIVE_W01_02", ObjectiveManager.Objective);

        Rat IsWarned()
        {
            player.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W01_02", "he is asked to cross the burrows", 2.0);
            player.Go(9f, 7.5f);
            var rat = SceneObject.Find("Red rat")!.Get<Rat>()!;
            player.Until(() => rat.State == Rat.RatState.Windup, "the rat fills its cheeks");
            Assert.Equal("OBJECTIVE_W01_SNEEZE", ObjectiveManager.Objective);
            return rat;
        }
    }

    [Fact]
    public void Mittens_let_go_of_the_used_crank_although_the_rat_wakes_while_the_plank_moves()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L02");
        var player = new Rehearsal(game);
        player.Begin();
        player.Go(9f, 7.5f);
        var rat = SceneObject.Find("Red rat")!.Get<Rat>()!;
        player.Until(() => rat.State == Rat.RatState.Windup, "the rat has surfaced");
        rat.ReceiveDamage(9, null, DamageType.PlayerSword);
        player.Wait(24.0);
        var plank = SceneObject.Find("First plank")!.Get<TransformPingable>()!;
        plank.AppearPinged(null, new PingParameter { parameterType = PingParameterType.PlayDirection });
        var mittens = SceneObject.Find("Red mittens")!.Get<TransformPingable>()!;
        player.Until(() => !mittens.IsAtTarget, "the rat is awake", 2.0);
        Assert.False(plank.IsAtTarget);
        player.Wait(4.0);
        Assert.True(mittens.IsAtTarget);
    }

    [Fact]
    public void Dodging_backwards_at_the_start_of_the_rat_fight_never_traps_the_hero()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L02");
        var player = new Rehearsal(game);
        player.Begin();
        player.Go(7f, 8f);
        PlayerManager.Health!.isInvulnerable = true;
        Place("Second plank").Object.Get<TransformPingable>()!.AppearPinged(null,
            new PingParameter { parameterType = PingParameterType.Float, floatParameter = 1f });
        PlayerManager.Position = new Vector3(32.4f, 0f, 8f);
        player.Steer(Vector3.Right);
        player.Until(static () => Place("Second plank").Position.x < 29.99f, "the fight begins");
        player.Dart(28f, 8f);
        player.Wait(1.0);
        Assert.True(Rehearsal.Hero.x > 33f, $"The hero is at {Rehearsal.Hero}.");

        // Earlier versions saved the hero between the closed rails.
        PlayerManager.Position = new Vector3(31.5f, 0f, 8f);
        player.GoBack();
        Assert.True(Rehearsal.Hero.x > 33f, $"After loading, the hero is at {Rehearsal.Hero}.");
    }

    [Fact]
    public void Shadow_of_the_loose_stones_disappears_with_them()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W01_L02");
        var player = new Rehearsal(game);
        player.Begin();
        Assert.True(IsShadowThere());
        var blows = SceneObject.Find("Behind loose stones wall blows")!.Get<PingableCounterMultipleTargets>()!;
        for (var i = 0; i < 3; i++) blows.IncrementCounter();
        Assert.False(IsShadowThere());
        player.GoBack();
        Assert.False(IsShadowThere());

        static bool IsShadowThere() => Arena.All<BlobShadow>().Exists(static shadow => shadow.GetInChildren<Projector>()!.Enabled
            && (shadow.Transform.Position - Place("Behind loose stones wall").Position).Length < 1f);
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal player, Action<string> look)
    {
        player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in");
        var fighter = new Fighter(player);

        fighter.Fight(7f, 7f, static () => Sleep("Red rat"), "the red rat sleeps");
        look("asleep");
        // The fight may have ended behind the crank.
        player.Walk(new Vector3(12.5f, 0f, 9.3f));
        // The crank is only held briefly, because the plank then continues by itself.
        player.HoldUse(static () => Place("First plank").Position.x > 12f, "the first plank on its way");
        player.Until(static () => Place("First plank").Position.x > 13.999f, "the first plank lies");
        player.Go(18f, 8f);
        player.Go(18.2f, 2f);
        player.Go(22f, 2.2f);
        player.Drag(Vector3.Forward, static () => Place("Matchbox").Position.z > 7.999f, "the box fills the gap");
        ClimbOut(player);
        player.Fall();
        // After his death, the hero continues at the last save. If he still stood in the gap that the matchbox fills when it was made, he
        // must climb out again.
        ClimbOut(player);
        player.Go(24.5f, 8f);

        DrawSecond(player);
        player.Go(37f, 8f);
        player.Fall();
        // After the save has been loaded, no fight may start for some seconds, so that the player can look around. The plank must still be
        // down.
        player.Wait(4.0);
        Assert.False(CombatManager.InCombat);
        player.Go(37f, 8f);
        fighter.Fight(39.5f, 7f, static () => Sleep(Three), "all three sleep");
        player.Walk(new Vector3(44.2f, 0f, 9.3f));
        player.HoldUse(static () => Place("Lid").Position.y < 0.13f, "the lid lies on the ground");
        Assert.True(SceneObject.Find("Red mittens")!.Get<TransformPingable>()!.IsAtTarget, "the mittens are off the used crank");
        look("kettle");
        player.Go(45f, 8f);
        player.Go(54f, 8f);
        player.Steer(Vector3.Right);
        player.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    private static void ClimbOut(Rehearsal player)
    {
        if (Rehearsal.Hero.y < -0.4f) player.Go(22f, 2f);
        player.Go(18.2f, 2f);
        player.Go(18.2f, 8f);
    }

    /// <summary>Pulls the second plank into place. The character who holds it with his mittens lets go by himself.</summary>
    private static void DrawSecond(Rehearsal player)
    {
        player.Walk(new Vector3(28.5f, 0f, 8.2f));
        player.Wait(2.0);
        player.HoldUse(static () => Place("Second plank").Position.x > 29.999f, "the second plank lies");
    }

    private static bool Sleep(params string[] rats) => Array.TrueForAll(rats, static rat => !SceneObject.Find(rat)!.Get<Rat>()!.IsAlive);
    private static Transform Place(string name) => SceneObject.Find(name)!.Transform;
}
