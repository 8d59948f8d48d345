/*
 * Checks objects that are moved by signals: a door that travels between its starting place and a
 * target, and an interpolator that a receiver controls. The tests send a plain ping, a play
 * direction or a number through Send, step the game and compare positions, movement events and the
 * rings of two bells at the ends of the way. Door builds the usual setup, in which the way is 4
 * units long.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class DoorMovementTests
{
    [Fact]
    public void Moving_door_can_reverse_its_direction()
    {
        using var game = new SteppedGame();
        var (door, opened, closed) = Door(game, durationForward: 2f, durationBack: 1f);
        var motions = new List<bool>();
        door.OnMovementChanged += motions.Add;
        Send(door, new PingParameter());
        game.Step(1.0);
        Assert.Equal(2f, door.Transform.Position.y, 0.05f);
        // A plain ping during the movement turns the door around. It has 2 of 4 units to go back,
        // which takes half of the 1 s for the whole way, so 0.55 s are enough.
        Send(door, new PingParameter());
        game.Step(0.55);
        Assert.Equal(0f, door.Transform.Position.y);
        Assert.Equal((0, 1), (opened.Rings.Count, closed.Rings.Count));
        Send(door, Play(PlayDirection.Forward));
        game.Step(1.0);
        Send(door, Play(PlayDirection.Stop));
        game.Step(5.0);
        Assert.Equal(2f, door.Transform.Position.y, 0.05f);
        Send(door, Play(PlayDirection.Forward));
        game.Step(1.1);
        Assert.Equal(4f, door.Transform.Position.y);
        Assert.Equal((1, 1), (opened.Rings.Count, closed.Rings.Count));
        // The entries stand for start, reversal, arrival, start, stop, start and arrival. A
        // reversal reports true again without a false in between, because the door doesn't come to
        // rest.
        Assert.Equal([true, true, false, true, false, true, false], motions);
        // The door is already open, so another signal to open it must have no effect.
        Send(door, Play(PlayDirection.Forward));
        game.Step(1.0);
        Assert.Single(opened.Rings);
    }

    [Fact]
    public void Door_with_duration_zero_moves_immediately()
    {
        using var game = new SteppedGame();
        var (door, opened, closed) = Door(game, durationForward: 0f, durationBack: 0f);
        Send(door, new PingParameter());
        game.StepFrames(1);
        Assert.Equal(4f, door.Transform.Position.y);
        // A number places the door at that fraction of its way, here 0.25 * 4 = 1. No frame is run
        // before the check, so the door must move within the call.
        Send(door, Number(0.25f));
        Assert.Equal(1f, door.Transform.Position.y);
        Assert.Equal((1, 0), (opened.Rings.Count, closed.Rings.Count));
        // Both numbers together may ring the closed bell once. A value below zero must not count
        // as an arrival of its own.
        Send(door, Number(-3f));
        Send(door, Number(0f));
        Assert.Equal((1, 1), (opened.Rings.Count, closed.Rings.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Door_in_a_rotated_wall_reaches_its_target_exactly(bool isControlled)
    {
        using var game = new SteppedGame();
        var (door, target) = game.Build(() =>
        {
            var level = new Level();
            // The wall is moved, rotated and scaled, so the door's local placement differs from
            // its world placement. The target has no parent, and a door that took over its values
            // as local ones would miss it.
            var wall = new SceneObject("Wall") { Transform =
            {
                Position = new Vector3(3f, 0f, 0f), Rotation = Quaternion.Euler(0f, 90f, 0f), LocalScale = new Vector3(2f, 2f, 2f)
            } };
            var door = level.Place<TransformPingable>();
            door.Object.Add<RigidBody>();
            // With a ControlledTransform and its rigid body on the same object, the door must
            // reach the same place as without them.
            if (isControlled) level.AddTo<ControlledTransform>(door).rigidbody = door.Get<RigidBody>();
            door.Transform.SetParent(wall.Transform, keepWorldPlacement: false);
            door.Transform.LocalRotation = Quaternion.Euler(0f, 45f, 0f);
            door.targetTransform = new SceneObject("Target") { Transform =
            {
                Position = new Vector3(-1f, 2f, 5f), Rotation = Quaternion.Euler(0f, 10f, 0f)
            } }.Transform;
            door.tramsfprValues = TransformPingable.TransformValues.Position | TransformPingable.TransformValues.Rotation;
            door.durationForward = 0.5f;
            return (door, door.targetTransform);
        });
        game.StepFrames(1);
        Send(door, new PingParameter());
        game.Step(1.0);
        Assert.True((door.Transform.Position - target.Position).Length < 1e-4f);
        Assert.True(Quaternion.Angle(door.Transform.Rotation, target.Rotation) < 0.1f);
    }

    [Fact]
    public void Door_movement_started_by_a_signal_continues_after_loading()
    {
        using var game = new SteppedGame();
        var (receiver, tween) = game.Build(static () =>
        {
            var receiver = new Level().Place<TInterpolatorPingable>();
            receiver.interpolator = receiver.Object.Add<TInterpolator>();
            receiver.interpolator.durationIn = 1f;
            return (receiver, receiver.interpolator);
        });
        game.StepFrames(1);
        Send(receiver, Play(PlayDirection.Forward));
        game.Step(0.25);
        var saved = Snapshot.Write(receiver);
        // The number ends the movement, so it is up to the loaded state to start it again. The
        // state was written at 0.25 of a movement that lasts 1 s, and another 0.25 s must lead to
        // 0.5. Restoring the position alone would leave it at 0.25.
        Send(receiver, Number(0.9f));
        Assert.False(tween.IsMoving);
        Snapshot.Read(receiver, saved);
        game.Step(0.25);
        Assert.Equal(0.5f, tween.T, 0.01f);
    }

    /// <summary>
    /// Returns the door after one frame has been run, with a bell for each end of its way. The
    /// bells tell an arrival from a mere change of position.
    /// </summary>
    private static (TransformPingable Door, Bell Opened, Bell Closed) Door(SteppedGame game, float durationForward, float durationBack)
    {
        var parts = game.Build(() =>
        {
            var level = new Level();
            var door = level.Place<TransformPingable>();
            door.targetTransform = new SceneObject("Open") { Transform = { Position = new Vector3(0f, 4f, 0f) } }.Transform;
            door.durationForward = durationForward;
            door.durationBack = durationBack;
            Bell opened = level.Place<Bell>(), closed = level.Place<Bell>();
            door.onTargetReachedForward.Add(Level.Ping(opened));
            door.onTargetReachedBack.Add(Level.Ping(closed));
            return (door, opened, closed);
        });
        game.StepFrames(1);
        return parts;
    }

    private static PingParameter Play(PlayDirection direction) => new()
    {
        parameterType = PingParameterType.PlayDirection, playDirectionParameter = direction
    };
    private static PingParameter Number(float number) => new() { parameterType = PingParameterType.Float, floatParameter = number };
    /// <summary>
    /// The delay of 0 matters, because some tests check the result right after the call, without
    /// running a frame.
    /// </summary>
    private static void Send(PingableStateBehaviour receiver, PingParameter parameter) => receiver.Ping(null, parameter, 0f, 0);
}
