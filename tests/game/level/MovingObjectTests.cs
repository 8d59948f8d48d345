/*
 * Runs lifts, stepped rotators, a windmill and a dial on a simulated clock and checks where they
 * stand and which signals they send, also after a snapshot was loaded. A test builds its scene
 * inside game.Build, drives the components through Send or a lever, and lets time pass only
 * through Step, in seconds, or StepFrames, at 60 frames a second unless a frame length is given. A
 * ping takes effect at once, but movement needs frames. The Lift helper gives the lift tests the
 * same three stops, with bells counting departures and arrivals.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Movers;

public sealed class MovingObjectTests
{
    [Fact]
    public void Lift_reports_its_departure_and_arrival_at_each_stop()
    {
        using var game = new SteppedGame();
        // The lift is placed at stop 2, height 6, but a plain ping sends it to stop 1, height 2,
        // because it counts as being at stop 0 until it has moved.
        var (lift, left, arrived) = Lift(game, startState: 2);
        Assert.Equal(6f, lift.Transform.Position.y);
        Send(lift, new PingParameter());
        Assert.Single(left.Rings);
        Send(lift, Number(4f));
        game.Step(1.0);
        // A new speed only applies from the next move on.
        Assert.Equal(4f, lift.Transform.Position.y, 0.05f);
        // False halts the lift halfway and true continues the same move, so neither may ring a
        // bell again. The remaining 2 units take one second at the default 2 units a second.
        Send(lift, new PingParameter(false));
        game.Step(1.0);
        Assert.Equal(4f, lift.Transform.Position.y, 0.05f);
        Send(lift, new PingParameter(true));
        game.Step(1.1);
        Assert.Equal(2f, lift.Transform.Position.y);
        Assert.Single(arrived.Rings);
        // From height 2 to 0 takes 0.5 seconds at the new speed of 4. At the old speed the lift
        // would still be at about 0.9.
        Send(lift, Whole(0));
        game.Step(0.55);
        Assert.Equal(0f, lift.Transform.Position.y);
        Assert.Equal((2, 2), (left.Rings.Count, arrived.Rings.Count));
    }

    [Fact]
    public void Lift_rejects_a_stop_that_does_not_exist()
    {
        using var game = new SteppedGame();
        var (lift, left, _) = Lift(game, startState: 0);
        Send(lift, Whole(3));
        Send(lift, Whole(-1));
        Assert.Equal(2, game.Log.Count);
        Assert.Empty(left.Rings);
        Send(lift, new PingParameter());
        game.StepFrames(10);
        Time.Scale = 0f;
        game.StepFrames(1);
        var height = lift.Transform.Position.y;
        game.Step(10.0);
        Assert.Equal(height, lift.Transform.Position.y);
    }

    [Fact]
    public void Lift_saved_between_two_stops_reaches_the_next_one_after_loading()
    {
        using var game = new SteppedGame();
        var (lift, _, arrived) = Lift(game, startState: 0);
        var atRest = Snapshot.Write(lift);
        Send(lift, new PingParameter());
        var justLeft = Snapshot.Write(lift);
        game.Step(0.5);
        var underWay = Snapshot.Write(lift);
        // In the second round the lift has already arrived, so loading must take it back to height
        // 1 and let it arrive again. Clearing the bell makes each round count its own arrival.
        foreach (var saved in (byte[][])[justLeft, underWay])
        {
            arrived.Rings.Clear();
            Snapshot.Read(lift, saved);
            game.Step(1.1);
            Assert.Equal(2f, lift.Transform.Position.y);
            Assert.Single(arrived.Rings);
        }

        Send(lift, new PingParameter());
        Send(lift, Number(9f));
        game.Step(0.5);
        // Loading the state at rest must also drop the move towards stop 2, or the lift would
        // leave height 0 during the next three seconds.
        Snapshot.Read(lift, atRest);
        game.Step(3.0);
        Assert.Equal(0f, lift.Transform.Position.y);
        // A changed speed isn't saved, so loading restores the default speed.
        Send(lift, new PingParameter());
        game.Step(0.5);
        Assert.Equal(1f, lift.Transform.Position.y, 0.05f);
    }

    [Theory]
    [InlineData(RotationDirection.Clockwise, 0, "0123")]
    [InlineData(RotationDirection.CounterClockwise, 0, "0321")]
    [InlineData(RotationDirection.Clockwise, 0.1f, "0123")]
    public void Bridge_rotates_in_its_configured_direction(RotationDirection direction, float smoothTime, string order)
    {
        using var game = new SteppedGame();
        var (bridge, lamps) = game.Build(() =>
        {
            var level = new Level();
            var target = level.Place<ControlledTransform>("Bridge");
            var bridge = level.AddTo<StepRotatorPingable>(target);
            bridge.target = target;
            bridge.direction = direction;
            bridge.smoothTime = smoothTime;
            var lamps = Enumerable.Range(0, 4).Select(_ => level.Place<Lamp>()).ToArray();
            // The steps may be in any order, because the bridge sorts them by angle.
            bridge.steps = new[] { 2, 0, 3, 1 }.Select(i => new StepRotatorPingable.Step { angle = i * 90f, triggers = { lamps[i] } })
                .ToArray();
            return (bridge, lamps);
        });
        game.StepFrames(1);
        // The first character is the starting step, so it is skipped and checked last, after a
        // full turn. For "0321" the bridge must visit 270, 180, 90 and 0 degrees.
        foreach (var expected in order.Skip(1).Append('0'))
        {
            Send(bridge, new PingParameter());
            Assert.True(bridge.IsRotating);
            game.Step(1.5);
            Assert.False(bridge.IsRotating);
            Assert.Equal(expected - '0', System.Array.FindIndex(lamps, static lamp => lamp.AppearEnabled));
            Assert.Equal((expected - '0') * 90f, bridge.Transform.EulerAngles.y % 360f, 0.1f);
        }

        // An index past the last step is accepted: with four steps, 7 leads to the one at 270
        // degrees, which is both 7 % 4 and the last index.
        Send(bridge, Whole(7));
        game.Step(2.5);
        Assert.True(lamps[3].AppearEnabled);
    }

    // The wheel starts at 0° and is switched off after the given number of degrees. It must come to rest at the last angle.
    [Theory]
    [InlineData(RotationDirection.Clockwise, 100, 0.5f, 180)]
    [InlineData(RotationDirection.Clockwise, 190, 0.5f, 180)]
    [InlineData(RotationDirection.Clockwise, 190, 0.01f, 0)]
    [InlineData(RotationDirection.CounterClockwise, 100, 0.5f, 180)]
    [InlineData(RotationDirection.CounterClockwise, 190, 0.5f, 180)]
    public void Released_wheel_always_stops_at_a_configured_angle(RotationDirection direction, int degrees, float snapFactor, int rest)
    {
        using var game = new SteppedGame();
        var (lever, wheel, motions) = game.Build(() =>
        {
            var level = new Level();
            var wheel = level.Place<StepRotatorActivatable>();
            wheel.steps = [new Step { angle = 0f }, new Step { angle = 180f }];
            wheel.direction = direction;
            // At 60 frames a second this is one degree per frame, so the number of degrees can
            // serve as the number of frames below.
            wheel.speed = 60f;
            // The expected angles follow from comparing this factor with the share of the
            // 180-degree gap already covered. After 190 degrees the wheel is 10 past a step, a
            // share of 0.056: with 0.5 it goes back to 180, with 0.01 it goes on to 0. After 100
            // degrees the share is 0.56, so it goes on to 180.
            wheel.snapFactor = snapFactor;
            var motions = new List<bool>();
            wheel.OnRotatingChanged += motions.Add;
            return (level.Place<Lever>(), wheel, motions);
        });
        lever.targets.Add(wheel);
        game.StepFrames(1);
        lever.Pull();
        game.StepFrames(degrees);
        lever.Pull();
        game.StepFrames(3);
        var settling = Snapshot.Write(wheel);
        var moving = wheel.Transform.Rotation;
        // The second round starts from the loaded snapshot and must end at the same angle. The
        // longest way, about 170 degrees in the third case, takes 2.8 seconds at 60 degrees a
        // second.
        for (var round = 0; round < 2; round++)
        {
            // The longer direction would take three seconds more.
            game.Step(3.2);
            Assert.Equal(rest, wheel.Transform.EulerAngles.y % 360f, 0.1f);
            Snapshot.Read(wheel, settling);
            Assert.True(Quaternion.Angle(moving, wheel.Transform.Rotation) < 0.1f);
        }

        // The only true comes from the first pull, so loading must not report a new start. Each of
        // the two settlings ends with one false.
        Assert.Equal([true, false, false], motions);
    }

    [Fact]
    public void Lift_that_never_departed_reports_no_arrival_after_loading()
    {
        using var game = new SteppedGame();
        var (lift, left, arrived) = Lift(game, startState: 2);
        // The duration must not depend on the distance here: at the default speed the 6 units down
        // to stop 0 would take 3 seconds, but Call waits only 1.5.
        lift.fixedDuration = true;
        // Until its first move, the lift counts as being at stop 0, although it was placed elsewhere. It therefore moves to stop 0 without
        // reporting a departure or an arrival.
        Call(0);
        Assert.Equal((0f, 0, 0), (lift.Transform.Position.y, left.Rings.Count, arrived.Rings.Count));
        Call(1);
        // The lift is already at this stop, so this call must have no effect.
        Call(1);
        Assert.Equal((2f, 1, 1), (lift.Transform.Position.y, left.Rings.Count, arrived.Rings.Count));

        void Call(int stop)
        {
            Send(lift, Whole(stop));
            game.Step(0.5);
            Snapshot.Read(lift, Snapshot.Write(lift));
            game.Step(1.0);
        }
    }

    [Fact]
    public void Windmill_reports_each_configured_angle_once_per_turn()
    {
        using var game = new SteppedGame();
        var (mill, bell) = game.Build(static () =>
        {
            var level = new Level();
            var mill = level.Place<SustainedRotationPingable>();
            mill.target = mill.Transform;
            // With steps of 22.5 degrees the rotation stops exactly at each of these angles.
            mill.degrees = [0f, 90f, -180f];
            mill.rotationSpeed = 180f;
            return (mill, level.Place<Bell>());
        });
        mill.targets.Add(Level.Ping(bell));
        // At 180 degrees a second, a frame of 0.125 seconds turns the mill by 22.5 degrees. Twenty
        // seconds are ten turns, and three angles per turn give 30 rings. Ringing for 0 both at
        // the very start and at the very end would give 31.
        game.Step(20.0, frame: 0.125);
        Assert.Equal(30, bell.Rings.Count);
        Send(mill, new PingParameter { parameterType = PingParameterType.PlayControls, playControlsParameter = PlayControls.Pause });
        game.Step(1.0);
        Assert.Equal(30, bell.Rings.Count);
        Send(mill, new PingParameter { parameterType = PingParameterType.Reset });
        Assert.True(Quaternion.Angle(mill.Transform.Rotation, Quaternion.Identity) < 0.01f);
    }

    [Fact]
    public void Dial_rotates_by_one_step_for_each_start_signal()
    {
        using var game = new SteppedGame();
        var dial = game.Build(static () =>
        {
            var dial = new Level().Place<RotationCurvePingable>();
            dial.target = dial.Transform;
            dial.rotationAxis = Axis.YAxis;
            dial.rotationTime = 1f;
            return dial;
        });
        game.StepFrames(1);
        Control(PlayControls.Play);
        game.Step(0.5);
        Control(PlayControls.Pause);
        game.Step(1.0);
        Assert.Equal(45f, dial.Transform.EulerAngles.y, 0.1f);
        var saved = Snapshot.Write(dial);
        Control(PlayControls.Play);
        // The resumed step needs only another half second. The dial must then wait at 90 degrees
        // until the next Play adds a step and brings it to 180.
        game.Step(1.0);
        Control(PlayControls.Play);
        game.Step(1.1);
        Assert.Equal(180f, dial.Transform.EulerAngles.y, 0.1f);
        Send(dial, new PingParameter());
        Snapshot.Read(dial, saved);
        Assert.Equal(45f, dial.Transform.EulerAngles.y, 0.1f);
        // Stop gives up the rest of the halted step, so the next Play turns a full 90 degrees,
        // from 45 to 135. Resuming would end at 90.
        Control(PlayControls.Stop);
        Control(PlayControls.Play);
        game.Step(1.1);
        Assert.Equal(135f, dial.Transform.EulerAngles.y, 0.1f);

        void Control(PlayControls control) => Send(dial, new PingParameter
        {
            parameterType = PingParameterType.PlayControls, playControlsParameter = control
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Objects_on_a_turntable_keep_their_rotation_after_loading(bool sceneGoesOn)
    {
        using var game = new SteppedGame();
        var (table, dials) = game.Build(Turntable);
        game.StepFrames(3);
        table.Rotation = Quaternion.AngleAxis(30f, Vector3.Up);
        var save = Snapshot.Take();
        // Either the same table is turned on to 70 degrees, or a second scene is built whose table
        // is still at 0. In both cases only Load can bring the dials to 30.
        if (sceneGoesOn) table.Rotation = Quaternion.AngleAxis(70f, Vector3.Up);
        else (table, dials) = game.Build(Turntable);
        game.StepFrames(3);
        save.Load();
        Assert.All(dials, static dial => Assert.Equal(30f, dial.Transform.EulerAngles.y, 0.1f));
    }

    /// <summary>Creates a turntable with four dials, one for each kind of rotator, all at rest.</summary>
    private static (ControlledTransform Table, ControlledTransform[] Dials) Turntable()
    {
        var level = new Level();
        var table = level.Place<ControlledTransform>();
        var dials = Enumerable.Range(0, 4).Select(_ => level.Place<ControlledTransform>()).ToArray();
        foreach (var dial in dials) dial.Transform.SetParent(table.Transform);
        level.AddTo<StepRotatorPingable>(dials[0]).target = dials[0];
        level.AddTo<StepRotatorActivatable>(dials[1]);
        level.AddTo<RotationCurvePingable>(dials[2]).target = dials[2].Transform;
        var mill = level.AddTo<SustainedRotationPingable>(dials[3]);
        mill.target = dials[3].Transform;
        // This rotator turns by itself from the start, as the windmill test shows, so it must be
        // switched off to be at rest.
        mill.running = false;
        return (table, dials);
    }

    /// <summary>
    /// Builds a lift with stops 0, 1 and 2 at the heights 0, 2 and 6. The two frames let it take
    /// its place at the start stop before a test reads its height or pings it.
    /// </summary>
    private static (StepMoverPingable Lift, Bell Left, Bell Arrived) Lift(SteppedGame game, int startState)
    {
        var parts = game.Build(() =>
        {
            var level = new Level();
            var lift = level.Place<StepMoverPingable>();
            lift.startState = startState;
            lift.stateParent = new SceneObject("Stops").Transform;
            foreach (var height in (float[])[0f, 2f, 6f])
                new SceneObject("Stop") { Transform = { Position = new Vector3(0f, height, 0f) } }.Transform.SetParent(lift.stateParent);
            Bell left = level.Place<Bell>(), arrived = level.Place<Bell>();
            lift.startTargets.Add(Level.Ping(left));
            lift.stopTargets.Add(Level.Ping(arrived));
            return (lift, left, arrived);
        });
        game.StepFrames(2);
        return parts;
    }

    private static PingParameter Whole(int number) => new() { parameterType = PingParameterType.Int, intParameter = number };
    private static PingParameter Number(float number) => new() { parameterType = PingParameterType.Float, floatParameter = number };
    private static void Send(PingableStateBehaviour receiver, PingParameter parameter) => receiver.Ping(null, parameter, 0f, 0);
}
