using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class GearStreetRehearsal
{
    [Fact]
    public void Gear_street_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L02");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        var crossings = new Crossings(player, SceneIdentifier.W02_L02) { Leads = goal => Cross(player, goal) };
        // The exit on the wind-up man's hat isn't tested here, because it can be used only once: the wind-up man then carries the hero
        // home. Another test covers it.
        crossings.WalkAll("On his hat").WalkAllAfterSix("On his hat").TurnBack();
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        player.ReopenAll();
    }

    [Fact]
    public void Gear_street_can_still_be_crossed_when_the_hero_returns()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L02");
        var play = new Rehearsal(game);
        Play(play, static _ => { });
        play.Arrive();

        // The wind-up man is in the lamp works now. His bell must have no effect, and the hero must still get across the ditch.
        VariableManager.Set(Variable.W02_TrainManPositionID, 4);
        play.Enter(SceneEntryPoint.W02_L02_E02);
        play.Until(static () => PlayerManager.CanWalk, "he has come back from the lamp works");
        Ring(play, "Red bell");
        play.Wait(4.0);
        play.Go(30f, 8f);
        play.Go(35.5f, 8f);

        // The wind-up man's hat is the hero's bridge home. He must be able to cross it even if he strikes another bell first.
        VariableManager.Set(Variable.W02_TrainManPositionID, 5);
        play.Enter(SceneEntryPoint.W02_L02_E02);
        play.Until(static () => PlayerManager.CanWalk, "he has come back once more");
        Ring(play, "Right bell");
        PlayHome(play, static _ => { });
        play.Arrive();
        Assert.Equal(SceneIdentifier.W02_L01, SceneManager.Scene);

        // The bells must also work when the hero comes on foot while the wind-up man sits in the station.
        VariableManager.Set(Variable.W02_TrainManPositionID, 3);
        play.Enter(SceneEntryPoint.W02_L02_E01);
        play.Until(static () => PlayerManager.CanWalk, "he has walked in");
        var gear = SceneObject.Find("Gear 1")!.Transform;
        var hour = gear.Rotation;
        Ring(play, "Bell in the street");
        Assert.NotEqual(hour, gear.Rotation);
    }

    [Fact]
    public void Wind_up_man_stays_in_the_ditch_however_often_the_red_bell_is_struck()
    {
        using var game = new SteppedGame();
        var play = CallWindUpMan(game);
        for (var blow = 0; blow < 10; blow++)
        {
            play.Strike();
            play.Wait(0.5);
        }

        // The last blow comes from the far half of his hat. If he got up now, the hero would be enclosed above the ditch.
        play.Go(30f, 8f);
        play.Go(33.6f, 8f);
        play.Face(29.4f, 5.6f);
        play.HoldBlow();
        play.Go(35.5f, 8f);
        Assert.True(IsManInDitch());
    }

    /// <summary>
    /// In older versions, the wind-up man could be called out of the ditch, and the hero never got home from the lamp works.
    /// </summary>
    [Fact]
    public void Hero_can_still_return_home_if_the_wind_up_man_has_left_the_ditch()
    {
        using var game = new SteppedGame();
        var play = CallWindUpMan(game);
        play.Wait(0.8);
        TrainManStateController.PerformAction(TrainManStateController.TrainManAction.MoveForward);
        play.Wait(6.0);
        VariableManager.Set(Variable.W02_TrainManPositionID, 5);
        play.Enter(SceneEntryPoint.W02_L02_E02);
        PlayHome(play, static _ => { });
        play.Arrive();
        Assert.Equal(SceneIdentifier.W02_L01, SceneManager.Scene);
    }

    [Fact]
    public void Gears_stand_still_while_the_wind_up_man_carries_the_hero_home()
    {
        using var game = new SteppedGame();
        var play = CallWindUpMan(game);
        VariableManager.Set(Variable.W02_TrainManPositionID, 5);
        play.Enter(SceneEntryPoint.W02_L02_E02);
        play.Until(static () => PlayerManager.CanWalk, "he has come back");
        play.Go(31.9f, 8f);
        play.Face(30.2f, 10.2f);
        play.HoldBlow();
        var man = SceneObject.Find("Wind-up man")!.Transform;
        play.Until(() =>
        {
            if (man.Position.x is > 4f and < 28f) Assert.True(Rests("Gear 1") && Rests("Gear 2") && Rests("Gear 3"));
            return SceneManager.IsUnderWay;
        }, "the ride home is over", 60.0);
    }

    /// <summary>A player may have to return to the lamp works, because he has missed the picture there.</summary>
    [Fact]
    public void Hero_can_cross_the_ditch_again_after_riding_home_on_the_wind_up_man()
    {
        using var game = new SteppedGame();
        var play = CallWindUpMan(game);
        VariableManager.Set(Variable.W02_TrainManPositionID, 5);
        play.Enter(SceneEntryPoint.W02_L02_E02);
        PlayHome(play, static _ => { });
        play.Arrive();
        play.Until(static () => VariableManager.Get(Variable.W02_TrainManPositionID) == 3, "the wind-up man is at the station");
        play.Enter(SceneEntryPoint.W02_L02_E01);
        play.Until(static () => PlayerManager.CanWalk, "he has come again");
        Cross(play, Vector3.Right * 30f);
        play.Walk(new Vector3(30f, 0f, 8f));
        play.Go(35.5f, 8f);
    }

    /// <summary>
    /// The second gear has gaps between its houses and the rim. If the hero could step into one from the market, the next turn would
    /// enclose him there.
    /// </summary>
    [Theory]
    [InlineData(15.1f, 14.1f, "Market bell")]
    [InlineData(16.9f, 17.6f, "Bell on gear 2 3")]
    public void Gears_do_not_carry_the_hero_to_a_place_where_he_is_enclosed(float gate, float gap, string bell)
    {
        using var game = new SteppedGame();
        var play = WaitInMarket(game);
        play.Go(gate, 12.2f);
        play.Steer(new Vector3(gap, 0f, 11.1f) - Rehearsal.Hero);
        play.Wait(2.0);
        play.LetGo();
        StrikeFromHere(play, bell);
        Assert.True(Scout.Reach(Rehearsal.Hero).Length > 50, $"The hero is enclosed at {Rehearsal.Hero}.");
    }

    [Fact]
    public void Hero_cannot_slip_past_the_corner_of_a_post_at_the_markets_gate()
    {
        using var game = new SteppedGame();
        var play = WaitInMarket(game);
        PlayerManager.Position = new Vector3(14.9f, 0f, 12.8f);
        play.Steer(new Vector3(-0.25f, 0f, -1f));
        play.Wait(1.5);
        Assert.True(Rehearsal.Hero.z > 12f, $"The hero has passed the post, to {Rehearsal.Hero}.");
    }

    /// <summary>In older versions, the hero could get into such a gap, and the game could be saved there.</summary>
    [Fact]
    public void Hero_can_leave_a_gap_beside_the_second_gears_houses()
    {
        using var game = new SteppedGame();
        var play = WaitInMarket(game);
        PlayerManager.Position = new Vector3(14.1f, 0f, 11.1f);
        for (var quarter = 0; quarter < 4; quarter++)
        {
            play.GoBack();
            StrikeFromHere(play, "Bell on gear 2 3");
        }

        play.Steer(new Vector3(14.7f, 0f, 12f) - Rehearsal.Hero);
        play.Wait(1.0);
        play.LetGo();
        play.Go(16f, 13.4f);
    }

    /// <summary>Starts in the market, with the houses of the second gear before it.</summary>
    private static Rehearsal WaitInMarket(SteppedGame game)
    {
        WholeGame.Launch("W02_L02");
        var play = new Rehearsal(game);
        play.Begin();
        PlayerManager.Position = new Vector3(16f, 0f, 13.4f);
        for (var quarter = 0; quarter < 3; quarter++) Ring(play, "Market bell");
        return play;
    }

    /// <summary>Strikes a bell from where the hero stands, and waits until the gears have made a quarter turn.</summary>
    private static void StrikeFromHere(Rehearsal play, string name)
    {
        var gear = SceneObject.Find("Gear 1")!.Transform;
        var hour = gear.Rotation;
        for (var blow = 0; blow < 4 && gear.Rotation == hour; blow++)
        {
            var bell = SceneObject.Find(name + " body")!.Transform.Position;
            play.Face(bell.x, bell.z);
            play.HoldBlow();
        }

        Assert.NotEqual(hour, gear.Rotation);
        play.Wait(2.0);
    }

    /// <summary>Starts in the right yard, and strikes the red bell until the wind-up man has arrived in the ditch.</summary>
    private static Rehearsal CallWindUpMan(SteppedGame game)
    {
        WholeGame.Launch("W02_L02");
        var play = new Rehearsal(game);
        play.Begin();
        PlayerManager.Position = new Vector3(29f, 0f, 7f);
        Ring(play, "Right bell");
        Ring(play, "Red bell");
        play.Until(IsManInDitch, "the man in the ditch", 40.0);
        return play;
    }

    private static bool IsManInDitch() =>
        Vector3.Distance(SceneObject.Find("Wind-up man")!.Transform.Position, new Vector3(32.5f, -1f, 8f)) < 0.3f;

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal play, Action<string> look)
    {
        play.Begin();

        Cross(play, Vector3.Right * 30f);
        Ring(play, "Right bell");
        play.Wait(1.0);
        Ring(play, "Red bell");
        play.Wait(6.0);
        look("parade");
        play.Until(IsManInDitch, "the man in the ditch", 40.0);
        play.Wait(2.5);
        play.Go(30f, 8f);
        play.Go(35.5f, 8f);
        look("end");
        play.Steer(Vector3.Right);
        play.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Returns from the lamp works and stands on the wind-up man's hat until he has carried the hero home.</summary>
    internal static void PlayHome(Rehearsal play, Action<string> look)
    {
        play.Until(static () => PlayerManager.PlayerExists && PlayerManager.IsIdle, "the hero at the end of the street");
        play.Wait(1.0);
        play.Go(32.5f, 8f);
        play.Wait(4.5);
        look("rides");
        play.Wait(4.0);
        look("over the roofs");
        play.Until(static () => SceneManager.IsUnderWay, "the ride home is over", 60.0);
    }

    /// <summary>Strikes the bells that turn the gears so that they lead to the other end of the street.</summary>
    internal static void Cross(Rehearsal play, Vector3 goal)
    {
        var isLeft = Rehearsal.Hero.x < 20f;
        if (isLeft == goal.x < 20f) return;
        var (first, hour) = isLeft ? ("Bell in the street", 90f) : ("Right bell", 270f);
        for (var i = 0; i < 4 && MathF.Abs(SceneObject.Find("Gear 1")!.Transform.EulerAngles.y - hour) > 1f; i++) Ring(play, first);
        string[] bells = isLeft ? ["Bell on gear 2 3", "Bell on gear 2 3", "Lower bell"] : ["Horse's bell", "Bell on gear 2 3"];
        foreach (var bell in bells) Ring(play, bell);
    }

    /// <summary>Finds free space next to a bell, goes there and strikes the bell.</summary>
    internal static void Ring(Rehearsal play, string name)
    {
        var bell = SceneObject.Find(name + " body")!.Transform.Position with { y = 0f };
        for (var i = 0; i < 8; i++)
        {
            var aside = Quaternion.Euler(0f, 180f + i * 45f, 0f) * Vector3.Forward;
            var at = bell + aside * 1.1f;
            // Positions at the very edge of the floor are skipped, because the hero might not find a path to them.
            if (!Navigation.FindNearest(at + aside * 0.4f, 0.12f, out _) || Scout.Find(Rehearsal.Hero, at).Count == 0) continue;
            play.Walk(at);
            var gear = SceneObject.Find("Gear 1")!.Transform;
            var hour = gear.Rotation;
            for (var blow = 0; blow < 4 && gear.Rotation == hour; blow++)
            {
                play.Face(bell.x, bell.z);
                play.Strike();
                if (name == "Red bell") return;
            }

            // The gears make a quarter turn. Paths across them can only be found at rest.
            play.Wait(2.0);
            play.Until(static () => Rests("Gear 1") && Rests("Gear 2") && Rests("Gear 3"), "the gears rest");
            play.Wait(0.2);
            return;
        }

        throw new InvalidOperationException($"There is no room beside {name} at {bell}.");
    }

    private static bool Rests(string gear) => Math.Abs(Math.IEEERemainder(SceneObject.Find(gear)!.Transform.EulerAngles.y, 90.0)) < 0.1;
}
