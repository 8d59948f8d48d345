/*
 * Drives the wind-up man through the Yard and checks that he follows switches, waits at turntables
 * and stays on the tracks. Orders go through the static PerformAction and TrainManMovement, while
 * the yard shows where he stands. One test follows a fixed trip; Wander gives random orders from a
 * seed, including saving and loading, and checks his place frame by frame. Turn and Send are
 * orders that need him at a certain place, and do nothing if he is elsewhere.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using static TrainManStateController;

namespace Vimbrel.Tests.Player;

public sealed class WindUpManTests
{
    [Fact]
    public void Wind_up_man_follows_the_track_switch_and_stops_at_the_turntable()
    {
        using var game = new SteppedGame();
        var yard = game.Build(static () => new Yard());
        game.StepFrames(3);
        // The left branch of the first switch makes a detour through z = 4, while the right one
        // stays at z = 0. The farthest z therefore tells which branch he took.
        yard.Switches[0].SetDirection(SplitterTrackPingable.SplitTrackDirection.Left);
        PerformAction(TrainManAction.MoveForward);
        var farthest = 0f;
        // Looking once per second is enough: the stretch at z = 4 is 6 units long and takes him
        // two seconds at 3 units per second.
        for (var second = 0; second < 12; second++)
        {
            game.Step(1.0);
            farthest = MathF.Max(farthest, yard.Place.z);
        }

        Assert.InRange(farthest, 3.9f, 4.1f);
        Assert.InRange(Vector3.Distance(yard.Place, new Vector3(20f, 0f, 0f)), 0f, 0.01f);
        Assert.Equal(TrainManMovement.MovementState.Stopped, TrainManMovement.State);

        // The wind-up man is stuck, because his track ends at the turntable. After a quarter turn, the turntable connects the track to the
        // line that leads to the other fork.
        Assert.Equal(1, VariableManager.Get(Variable.IsTrainManStuck));
        yard.Tables[1].stepRotator.SetActivated(null, true, 0f);
        // At 90 degrees per second the wheel is about halfway to its next step when it is switched
        // off; the two seconds below let it finish the quarter turn.
        game.Step(0.5);
        yard.Tables[1].stepRotator.SetActivated(null, false, 0f);
        game.Step(2.0);
        Assert.Equal(0, VariableManager.Get(Variable.IsTrainManStuck));
        PerformAction(TrainManAction.MoveForward);
        game.Step(5.0);
        // Both branches behind this table end at z = -14 and run alike in z, so the range holds
        // whichever way the switch points.
        Assert.InRange(yard.Place.z, -14.1f, -9f);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Wind_up_man_never_leaves_the_tracks(int seed) => Wander(seed, orders: 120);

    [LongFact]
    public void Wind_up_man_never_leaves_the_tracks_during_a_thousand_commands()
    {
        for (var seed = 10; seed < 20; seed++) Wander(seed, orders: 1000);
    }

    /// <summary>
    /// Gives the wind-up man random orders with 0 to 89 frames in between. The seed fixes the whole
    /// sequence, so a failing run can be repeated, and any new draw from random changes all orders
    /// after it.
    /// </summary>
    private static void Wander(int seed, int orders)
    {
        using var game = new SteppedGame();
        var yard = game.Build(static () => new Yard());
        game.StepFrames(3);
        var random = new Random(seed);
        for (var order = 0; order < orders; order++)
        {
            switch (random.Next(6))
            {
                case 0:
                    // The wind-up man is only called if a track is connected ahead of him, as by the bells of the level.
                    if (VariableManager.Get(Variable.IsTrainManStuck) == 1) break;
                    // One of four orders goes backwards, but not while he is on a table.
                    PerformAction(random.Next(4) == 0 && !yard.IsOnTable ? TrainManAction.MoveBackwards : TrainManAction.MoveForward);
                    break;
                case 1:
                    PerformAction(TrainManAction.Idle);
                    break;
                case 2:
                    yard.Switches[random.Next(3)].AppearPinged(null, new PingParameter());
                    break;
                case 3:
                    Turn(game, yard, random.Next(2));
                    break;
                case 4:
                    var saved = Snapshot.Take();
                    // From here on, yard must be the rebuilt one, because later orders and
                    // distance checks have to use the objects that the snapshot is loaded into.
                    yard = game.Build(static () => new Yard());
                    game.StepFrames(3);
                    saved.Load();
                    break;
                default:
                    Send(game, yard);
                    break;
            }

            for (var frames = random.Next(90); frames > 0; frames--)
            {
                game.StepFrames(1);
                // Checked after each single frame, as a short slip off the tracks would be missed
                // if only the end of an order were checked.
                Assert.True(yard.DistanceFromTracks() < 0.1f, $"Order {order}: he stands at {yard.Place}.");
            }
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Theory]
    [InlineData(99, 0)]
    [InlineData(0, 99)]
    [InlineData(-1, 0)]
    public void Wind_up_man_ignores_a_destination_outside_the_tracks(int track, int place)
    {
        using var game = new SteppedGame();
        var yard = game.Build(static () => new Yard());
        game.StepFrames(3);
        PerformAction(TrainManAction.MoveForward);
        game.Step(0.5);
        // The yard has twelve tracks, 0 to 11, so 99 and -1 name no track. Track 0 exists, but has
        // only three places.
        TrainManMovement.SetMovementType(track, place);
        var at = yard.Place;
        game.Step(1.0);
        // He must go on as before: at 3 units per second he covers far more than one unit in the
        // second after the refused order.
        Assert.True(Vector3.Distance(at, yard.Place) > 1f && yard.DistanceFromTracks() < 0.1f);
        Assert.Equal(LogLevel.Error, Assert.Single(game.Log).Level);
    }

    /// <summary>
    /// Rotates a turntable, but only if the wind-up man stands on it. Without him, the table must stay connected to his track.
    /// </summary>
    private static void Turn(SteppedGame game, Yard yard, int table)
    {
        var wheel = yard.Tables[table].stepRotator;
        if (Vector3.Distance(wheel.Transform.Position, yard.Place) > 0.01f
            || TrainManMovement.State != TrainManMovement.MovementState.Stopped)
            return;
        wheel.SetActivated(null, true, 0f);
        game.Step(0.3);
        // After 0.3 seconds the wheel has turned by about 27 degrees; the other 63 take 0.7 of the
        // 1.2 seconds below.
        wheel.SetActivated(null, false, 0f);
        game.Step(1.2);
    }

    /// <summary>Sends the wind-up man back to the start of his track, and checks that he gets there.</summary>
    private static void Send(SteppedGame game, Yard yard)
    {
        var line = yard.Tracks[2];
        var at = yard.Place;
        // Track 2 runs along z = 0 from the first table to the first switch. He is only sent back
        // if he stands on that stretch.
        if (at.z != 0f || at.x < line[0].Position.x || at.x > line[1].Position.x) return;
        PerformAction(TrainManAction.MoveForward);
        TrainManMovement.SetMovementType(2, 0);
        var reached = false;
        // Subscribed before the game steps again, so the arrival can't be missed. The |= keeps the
        // result even if he reaches another point afterwards.
        yard.Walker.DestinationReached += (point, _) => reached |= ReferenceEquals(point, line[0]);
        // The stretch measures 3.9 units, about 1.3 seconds at full speed, which leaves time to
        // turn round and speed up.
        game.Step(3.0);
        Assert.True(reached);
    }
}
