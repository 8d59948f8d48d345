using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class StationRehearsal
{
    [Fact]
    public void Station_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L01");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        var crossings = new Crossings(player, SceneIdentifier.W02_L01);
        // The gate to the lock only opens when the great lamp burns.
        crossings.WalkAll(nameof(SceneEntryPoint.W02_L01_E03), "To the lock");
        VariableManager.Set(Variable.W02_TrainManPositionID, 5);
        player.Enter(SceneEntryPoint.W02_L01_E02);
        player.Until(static () => VariableManager.Get(Variable.W02_TrainManPositionID) == 3, "he sits at the buffer", 40.0);
        player.Wait(2.0);
        crossings.WalkAll().WalkAllAfterSix().TurnBack();
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        player.ReopenAll();
    }

    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal play, Action<string> look)
    {
        play.Begin();

        // The wind-up man's hat serves as a bridge. Behind it is the key that winds him up.
        play.Go(10.5f, 2.5f);
        play.Go(10.5f, 8.4f);
        TakeKey(play);
        play.Go(10.5f, 7.8f);
        play.Face(10.5f, 6f);
        play.Give(InventoryItemType.WIND_UP_KEY);
        play.Until(static () => VariableManager.Get(Variable.W02_L01_TrainManTrapped) == 0, "a man who has been wound up");
        play.Wait(1.0);
        look("awake");

        // Sets the railway points, so that the wind-up man walks around the bend and not to the buffer. A kick only loosens their lever.
        play.Go(19.8f, 7.9f);
        play.Face(19.8f, 9f);
        var points = SceneObject.Find("Points")!.Get<SplitterTrackPingable>()!;
        play.Use();
        play.Wait(1.5);
        Assert.Equal(SplitterTrackPingable.SplitTrackDirection.Right, points.direction);
        // An impatient player can interrupt the pull by attacking or dodging. He then pulls again; for all others, one press is enough.
        play.Use();
        play.Until(() => points.direction == SplitterTrackPingable.SplitTrackDirection.Left, "the points to the bend", 60.0);
        play.Go(17.5f, 7.9f);
        play.Face(17.8f, 9f);
        play.Strike();
        play.Until(static () => IsManAt(12.5f), "the man at the second crossing", 30.0);
        play.Wait(2.5);
        play.Go(12.5f, 9.2f);
        play.Go(12.5f, 13.8f);

        // The wind-up man isn't on the turntable yet, so its crank can't be used.
        play.Go(8f, 13.5f);
        play.Face(8f, 15f);
        play.Wait(0.1);
        Assert.Null(PlayerManager.Interact!.NearestInteractable);
        // The bell that calls him rings by itself, to draw attention.
        var bell = SceneObject.Find("Upper bell cup")!.Transform;
        play.Until(() => bell.LocalRotation != Quaternion.Identity, "a bell that swings by itself", 8.0);

        // The wind-up man walks onto the turntable, is rotated, and leaves through the tunnel.
        play.Go(10.7f, 14.4f);
        play.Face(10.8f, 16f);
        play.Strike();
        play.Until(static () => IsManAt(4.5f), "the man on the table", 30.0);
        play.Wait(1.0);
        Assert.Equal(1, VariableManager.Get(Variable.IsTrainManStuck));
        play.Go(8f, 13.5f);
        play.Face(8f, 15f);
        // However the hero turns the crank, the turntable must stop at a quarter turn.
        play.HoldUse(static () => VariableManager.Get(Variable.IsTrainManStuck) == 0, "the table turned towards the tunnel");
        var letsGo = Time.UnscaledNow + 2.5f;
        play.HoldUse(() => Time.UnscaledNow >= letsGo, "a crank that has done its work");
        play.Wait(2.0);
        Assert.Equal(90f, SceneObject.Find("Turn table")!.Transform.EulerAngles.y, 1f);
        play.Go(10.7f, 14.4f);
        play.Face(10.8f, 16f);
        play.Strike();
        play.Until(static () => VariableManager.Get(Variable.W02_TrainManPositionID) == 1, "the man through the tunnel", 30.0);

        look("through");
        // Waits until the gate has opened.
        play.Wait(1.5);
        play.Go(13f, 14.4f);
        play.Steer(Vector3.Forward);
        play.Until(static () => SceneManager.IsUnderWay, "the way to gear street");
        look("gate");
    }

    /// <summary>Returns from gear street, and goes over the wind-up man's hat to the lock.</summary>
    internal static void PlayOn(Rehearsal play, Action<string> look)
    {
        play.Until(static () => PlayerManager.PlayerExists && PlayerManager.IsIdle, "the hero before the gate");
        play.Wait(1.0);
        play.Go(17.5f, 13.6f);
        play.Go(17.5f, 9.4f);
        play.Go(19.2f, 7.6f);
        play.Go(19.2f, 3.4f);
        play.Go(33.5f, 3f);
        play.Go(33.5f, 8.4f);
        look("over his hat");
        play.Go(35.4f, 8.5f);
        play.Steer(Vector3.Right);
        play.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    [Fact]
    public void Objective_names_the_next_step_while_the_hero_does_not_go_on()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L01");
        var play = new Rehearsal(game);
        play.Begin();
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_KEY", "he is told to cross the hat", 20.0);
        play.Go(10.5f, 2.5f);
        play.Go(10.5f, 8.4f);
        TakeKey(play);
        Assert.Equal("OBJECTIVE_W02_01", ObjectiveManager.Objective);
        // He can use the keyhole from above, too, and steps off the hat first.
        play.Go(10.5f, 8.4f);
        play.Go(10.5f, 5.5f);
        Assert.Equal("Keyhole", PlayerManager.Interact!.NearestInteractable?.Name);
        play.Give(InventoryItemType.WIND_UP_KEY);
        play.Until(static () => VariableManager.Get(Variable.W02_L01_TrainManTrapped) == 0, "a man who has been wound up");
    }

    /// <summary>
    /// Players can overlook the crank, because it can only be used when the wind-up man is on the turntable. Instead, they ring a bell
    /// again. They may also have sent him there from the island.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Objective_names_the_crank_until_the_hero_turns_it(bool isAbove)
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L01");
        var play = new Rehearsal(game);
        play.Begin();
        VariableManager.Set(Variable.W02_L01_TrainManTrapped, 0);
        SceneObject.Find("Points")!.Get<SplitterTrackPingable>()!.SetDirection(SplitterTrackPingable.SplitTrackDirection.Left);
        TrainManStateController.PerformAction(TrainManStateController.TrainManAction.MoveForward);
        play.Until(static () => IsManAt(12.5f), "the man at the second crossing", 30.0);
        play.Wait(2.5);
        if (isAbove)
        {
            PlayerManager.Position = new Vector3(10.7f, 0f, 14.4f);
            play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_BELL", "he is told to ring the bell", 12.0);
            play.Face(10.8f, 16f);
            play.Strike();
            Assert.Equal("OBJECTIVE_W02_02", ObjectiveManager.Objective);
        }
        else TrainManStateController.PerformAction(TrainManStateController.TrainManAction.MoveForward);

        play.Until(static () => IsManAt(4.5f), "the man on the table", 30.0);
        play.Wait(1.0);
        PlayerManager.Position = new Vector3(10.7f, 0f, 14.4f);
        play.Wait(12.0);
        Assert.Equal("OBJECTIVE_W02_TURN", ObjectiveManager.Objective);
        play.Face(10.8f, 16f);
        play.Strike();
        Assert.Equal("OBJECTIVE_W02_TURN", ObjectiveManager.Objective);
        play.Walk(new Vector3(8f, 0f, 13.5f));
        play.Face(8f, 15f);
        play.Use();
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_02", "he is told to open the gate again", 3.0);
    }

    [Fact]
    public void Wind_up_man_does_not_move_while_the_hero_stands_on_his_hat()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L01");
        var play = new Rehearsal(game);
        play.Begin();
        VariableManager.Set(Variable.W02_L01_TrainManTrapped, 0);
        SceneObject.Find("Points")!.Get<SplitterTrackPingable>()!.SetDirection(SplitterTrackPingable.SplitTrackDirection.Left);
        TrainManStateController.PerformAction(TrainManStateController.TrainManAction.MoveForward);
        play.Until(static () => IsManAt(12.5f), "the man at the second crossing", 30.0);
        play.Wait(2.5);

        // From the far half of his hat, a charged blow reaches the bell on the upper platform.
        PlayerManager.Position = new Vector3(12.5f, 0f, 12.7f);
        play.Face(10.8f, 15.2f);
        play.HoldBlow();
        play.Wait(1.0);
        Assert.True(IsManAt(12.5f));
        play.Go(12.5f, 9.2f);
        play.Until(static () => IsManAt(4.5f), "the man on the table");
    }

    [Fact]
    public void Hero_can_reach_the_lock_by_walking_across_the_wind_up_man()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L01");
        var play = new Rehearsal(game);
        play.Begin();
        VariableManager.Set(Variable.W02_TrainManPositionID, 5);
        SceneObject.Find("The great lamp burns")!.Get<VariablePingableRelay>()!.AppearPinged(null, new PingParameter());
        play.Wait(1.5);
        Assert.Equal(3, VariableManager.Get(Variable.W02_TrainManPositionID));
        play.Go(33.5f, 3f);
        play.Go(33.5f, 8.4f);
        play.Go(37f, 8.5f);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private static void TakeKey(Rehearsal play)
    {
        play.Go(15.5f, 8f);
        play.Face(15.5f, 9f);
        play.Use();
        play.Until(static () => InventoryManager.Instance?.publicInventoryItems.Contains(InventoryItemType.WIND_UP_KEY) == true,
            "the key in the bag");
        play.Wait(1.0);
    }

    /// <summary>Whether the wind-up man is at a position on the upper track.</summary>
    private static bool IsManAt(float x) =>
        Vector3.Distance(SceneObject.Find("Wind-up man")!.Transform.Position, new Vector3(x, -1f, 11.5f)) < 0.3f;
}
