using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class WeighHouseRehearsal
{
    [Fact]
    public void Weigh_house_level_can_be_finished()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L05");
        var player = new Rehearsal(game) { GoesBackAfter = 9.0 };
        Play(player, static _ => { });
        var crossings = new Crossings(player, SceneIdentifier.W02_L05).WalkAll().WalkAllAfterSix();
        player.Enter(SceneEntryPoint.W02_L05_E02);
        player.Begin();
        Assert.False(SceneObject.Find("Hand below the hat")!.Get<MeshRenderer>()!.Enabled);
        // No invisible obstacle may remain where the wind-up man sat.
        player.Go(22f, 10.5f);
        crossings.TurnBack();
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        player.ReopenAll();
    }

    [Fact]
    public void Wind_up_man_asks_for_his_key_even_if_the_crates_have_been_moved()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L05");
        var play = new Rehearsal(game);
        play.Begin();
        Put("Crate 3", 22f, 6f);
        Put("Crate 2", 10f, 4f);
        RingTwice(play);
        play.Until(static () => ObjectiveManager.Objective == "OBJECTIVE_W02_KEYHOLE", "the key is named", 40.0);
    }

    [Fact]
    public void Red_lines_are_half_white_for_equal_weights_and_white_while_the_gate_is_open()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W02_L05");
        var play = new Rehearsal(game);
        play.Begin();
        Check(0, 0, isHalfWhite: false);
        Put("Crate 3", 10f, 4f);
        Put("Crate 2", 22f, 4f);
        play.Go(20f, 6f);
        Check(3, 3, isHalfWhite: true);

        Put("Crate 3", 22f, 4f);
        Put("Crate 2", 10f, 4f);
        RingTwice(play);
        play.Until(static () => VariableManager.Get(Variable.W02_L05_ScaleB) == 6, "the man on the second plate");
        Check(7, 6, isHalfWhite: false);
        play.Go(20f, 9f);
        Check(7, 7, isHalfWhite: true, isWhite: true);

        void Check(int first, int second, bool isHalfWhite, bool isWhite = false)
        {
            Compare();
            play.GoBack();
            Compare();

            void Compare()
            {
                play.Wait(2.0);
                Assert.Equal((first, second), (VariableManager.Get(Variable.W02_L05_ScaleA), VariableManager.Get(Variable.W02_L05_ScaleB)));
                Assert.Equal((isHalfWhite, isWhite, isWhite), (IsShown("White inner halves"), IsShown("White outer halves"),
                    SceneObject.Find("Gate to the chimney")!.Transform.Position.y > 2f));
            }
        }

        static bool IsShown(string name) => SceneObject.Find(name)!.Get<MeshRenderer>()!.Enabled;
    }

    /// <param name="play">The simulated player, whose hero has the key in his inventory.</param>
    /// <param name="look">Called at moments worth an image, with its name.</param>
    internal static void Play(Rehearsal play, Action<string> look)
    {
        play.Begin();
        Transform three = SceneObject.Find("Crate 3")!.Transform, two = SceneObject.Find("Crate 2")!.Transform;
        var gate = SceneObject.Find("Gate to the chimney")!.Transform;

        Ring(play);
        play.Until(static () => VariableManager.Get(Variable.W02_L05_ScaleA) == 8, "a man with a house on the first plate");
        play.Until(static () => VariableManager.Get(Variable.W02_TrainManIsCarryingHouse) == 0, "the house on the plate");
        play.Wait(2.0);
        look("house");
        Ring(play);
        play.Until(static () => VariableManager.Get(Variable.W02_L05_ScaleB) == 3, "the man on the second plate");
        Assert.Equal(5, VariableManager.Get(Variable.W02_L05_ScaleA));
        // He stays there, even if the hero strikes the bell again.
        play.Wait(3.0);
        play.Strike(3);
        play.Wait(3.0);
        Assert.Equal(3, VariableManager.Get(Variable.W02_L05_ScaleB));

        // Crate 3 must get past crate 2.
        play.Go(12.4f, 8f);
        play.Go(14f, 7.5f);
        play.Face(14f, 6f);
        play.Drag(Vector3.Back, () => three.Position.z < 4.1f, "crate 3 nearer");
        play.Go(12f, 6f);
        play.Go(12.6f, 4f);
        play.Face(14f, 4f);
        play.Drag(Vector3.Right, () => three.Position.x > 21.9f, "crate 3 on the second plate", 30.0);
        // Crate 3 may be pushed right up to the wind-up man, because his keyhole can be reached from next to it.
        play.Go(19.5f, 2.2f);
        play.Go(22f, 2.2f);
        play.Face(22f, 4f);
        play.Drag(Vector3.Forward, () => three.Position.z > 7.9f, "crate 3 before the man");
        play.Go(19f, 5f);
        play.Go(17.5f, 6f);
        play.Face(16f, 6f);
        // Crate 2 only needs to reach the first cell of the weighing plate.
        play.Drag(Vector3.Left, () => two.Position.x < 10.1f, "crate 2 on the first plate", 30.0);
        play.Go(15f, 6f);
        play.Wait(2.0);
        Assert.Equal((7, 6), (VariableManager.Get(Variable.W02_L05_ScaleA), VariableManager.Get(Variable.W02_L05_ScaleB)));
        Assert.True(gate.Position.y < 0.1f);
        play.Wait(22.0);
        Assert.Equal("OBJECTIVE_W02_KEYHOLE", ObjectiveManager.Objective);

        play.Go(19f, 9.4f);
        play.Go(20.5f, 9.4f);
        play.Until(() => gate.Position.y > 2f, "the gate, as long as he stands there");
        play.Face(22f, 9f);
        play.Give(InventoryItemType.WIND_UP_KEY);
        play.Until(static () => VariableManager.Get(Variable.W02_TrainManPositionID) == 8, "the key left behind");
        play.Wait(1.0);
        Assert.Equal("OBJECTIVE_W02_CHIMNEY", ObjectiveManager.Objective);
        play.Go(18f, 8f);
        // The bell on the way out must not call the wind-up man any more.
        play.Go(13.5f, 7.5f);
        play.Face(12.2f, 7.5f);
        play.Strike();
        play.Wait(2.0);
        Assert.True(SceneObject.Find("Wind-up man")!.Transform.Position.x > 21.9f && gate.Position.y > 2f);
        play.Go(15f, 10f);
        play.Go(15f, 13f);
        look("key");
        play.Steer(Vector3.Forward);
        play.Until(static () => SceneManager.IsUnderWay, "the way out is taken");
    }

    /// <summary>Strikes the bell until the wind-up man starts to move.</summary>
    private static void Ring(Rehearsal play)
    {
        var man = SceneObject.Find("Wind-up man")!.Transform;
        var stood = man.Position;
        for (var blow = 0; blow < 5 && man.Position == stood; blow++)
        {
            play.Go(12.2f, 6f);
            play.Face(12.2f, 8f);
            play.Strike();
            play.Wait(1.0);
        }

        Assert.NotEqual(stood, man.Position);
    }

    /// <summary>Lets the wind-up man bring the house to the first plate, and then go to the second one.</summary>
    private static void RingTwice(Rehearsal play)
    {
        Ring(play);
        play.Until(static () => SceneObject.Find("Wind-up man")!.Transform.Position.x > 7.9f, "he has come to the first plate");
        play.Wait(4.0);
        Ring(play);
    }

    private static void Put(string crate, float x, float z)
    {
        var body = SceneObject.Find(crate)!.Get<RigidBody>()!;
        body.Position = new Vector3(x, body.Position.y, z);
        body.Get<GridMoverPingable>()!.RefreshGridPosition();
    }
}
