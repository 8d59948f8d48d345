/*
 * Checks components that turn a progress value T into movement or rotation, along with the move
 * targets and the transform lock they are used beside. The loading tests set T, save, change T or
 * build a new object, then load and compare both T and the resulting transform. Single objects go
 * through SavedState; where an interpolatable and its ControlledTransform are both saved,
 * SavedLevel handles them together.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class InterpolatableTests
{
    /// <summary>
    /// The two end values take 6 bytes and others take 15. T is not clamped: -0.25 must survive,
    /// and puts the lift at 1 + 4 * -0.25 = 0, below its start.
    /// </summary>
    [Theory]
    [InlineData(0f, 6)]
    [InlineData(1f, 6)]
    [InlineData(0.5f, 15)]
    [InlineData(-0.25f, 15)]
    public void Lift_returns_to_its_saved_position_after_loading(float t, int bytes)
    {
        using var game = new SteppedGame();
        var lift = game.Build(MakeLift);
        lift.Interpolatees[0].T = t;
        var saved = SavedState.Of(lift);
        Assert.Equal(bytes, saved.Bytes.Length);
        lift = game.Build(MakeLift);
        lift.T = 0.7f;
        saved.LoadInto(lift);
        Assert.Equal(t, lift.T);
        // The destination is relative to the lift's initial position, not to its current one.
        Assert.Equal(new Vector3(0f, 1f + 4f * t, 0f), lift.Transform.Position);
    }

    [Fact]
    public void Wheel_returns_to_its_saved_angle_after_loading()
    {
        using var game = new SteppedGame();
        var wheel = new SceneObject("Wheel").Add<AxisRotateInterpolatable>();
        wheel.controlledTransform = wheel.Object.Add<ControlledTransform>();
        wheel.degrees = 90f;
        wheel.T = 0.25f;
        // The state is written by hand instead of being captured. The wheel already stands at 0.25
        // * 90 = 22.5 degrees, so loading 0.75 must end at 67.5; adding the full angle on top
        // would give 90.
        SavedState.Write(writer =>
        {
            writer.Write((byte)2);
            writer.Write(0.75f);
        }).LoadInto(wheel);
        Assert.Equal(67.5f, wheel.Transform.EulerAngles.y, 1e-3f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Saved_rotation_of_a_wheel_is_applied_only_once_when_loading(bool wheelIsReadFirst)
    {
        using var game = new SteppedGame();
        var wheel = game.Build(() =>
        {
            var hub = new SceneObject("Hub");
            // Adding the wheel before or after the ControlledTransform changes the component
            // order, while the identifiers stay the same. In either order a quarter turn must give
            // 90 degrees; applying it twice would give 180.
            var first = wheelIsReadFirst ? hub.Add<AxisRotateInterpolatable>() : null;
            var turned = hub.Add<ControlledTransform>();
            var made = first ?? hub.Add<AxisRotateInterpolatable>();
            made.controlledTransform = turned;
            (made.Identifier, turned.Identifier) = (1, 2);
            return made;
        });
        game.StepFrames(2);
        wheel.T = 0.25f;
        var saved = new SavedLevel();
        wheel.T = 0.75f;
        saved.Load();
        Assert.Equal((0.25f, 90f), (wheel.T, MathF.Round(wheel.Transform.EulerAngles.y, 3)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sideways_displacement_of_a_lift_is_restored_after_loading(bool liftIsReadFirst)
    {
        using var game = new SteppedGame();
        var lift = game.Build(() =>
        {
            var cabin = new SceneObject("Cabin");
            var first = liftIsReadFirst ? cabin.Add<MoveInterpolatable>() : null;
            var moved = cabin.Add<ControlledTransform>();
            var made = first ?? cabin.Add<MoveInterpolatable>();
            made.controlledTransform = moved;
            made.destination.positionVector = Vector3.Up;
            (made.Identifier, moved.Identifier) = (1, 2);
            return made;
        });
        game.StepFrames(2);
        lift.T = 0.5f;
        // This position does not follow from T, so loading has to restore both. Setting T must not
        // overwrite the saved position, whichever component comes first.
        lift.controlledTransform!.Position = Vector3.Right;
        var saved = new SavedLevel();
        lift.T = 1f;
        saved.Load();
        Assert.Equal((0.5f, Vector3.Right), (lift.T, lift.Transform.Position));
    }

    [Fact]
    public void Every_type_of_movement_destination_yields_the_correct_position()
    {
        using var game = new SteppedGame();
        var mover = new SceneObject("Mover").Transform;
        mover.Position = new Vector3(1f, 5f, 0f);
        var goal = new SceneObject("Goal").Transform;
        goal.Position = new Vector3(0f, 2f, 8f);
        // Each type must convert a world position to its own form and back without loss. Mover and
        // goal stand in different places, so a conversion relative to the wrong one shows. New
        // enum values are covered automatically.
        foreach (var type in Enum.GetValues<MoveTarget.MoveTargetType>())
        {
            var target = new BehaviourMoveTarget { transformTarget = goal, type = type };
            target.SetWorldPositionVector(new Vector3(3f, 4f, 5f), mover);
            Assert.Equal(new Vector3(3f, 4f, 5f), target.GetDestination(mover));
        }

        // With ignoreY the goal supplies x and z, but the height comes from the mover: 5 + 1 = 6,
        // not 2 + 1 = 3.
        var level = new BehaviourMoveTarget { transformTarget = goal, positionVector = Vector3.Up, ignoreY = true };
        Assert.Equal(new Vector3(0f, 6f, 8f), level.GetDestination(mover));
        goal.SetParent(mover);
        Assert.Equal("Goal is equal to/child of Mover and can not be used as the target.", level.ErrorCheck(null, mover)!.ToString());
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, true)]
    [InlineData(false, true, false)]
    public void Locked_object_stays_in_place(bool lateUpdate, bool onlyInStart, bool holds)
    {
        using var game = new SteppedGame();
        var held = new SceneObject("Held").Add<TransformLock>();
        (held.lateUpdate, held.onlyInStart) = (lateUpdate, onlyInStart);
        held.TargetPosition = Vector3.One;
        held.TargetRotation = Quaternion.Euler(0f, 90f, 0f);
        game.StepFrames(2);
        Assert.Equal(Vector3.One, held.Transform.Position);
        Assert.True(held.Transform.Forward == Vector3.Right);
        // Pushes the object away after the lock has been applied. A lock that works only at the
        // start leaves it at zero; the others pull it back within a frame.
        held.Transform.Position = Vector3.Zero;
        game.StepFrames(1);
        Assert.Equal(holds ? Vector3.One : Vector3.Zero, held.Transform.Position);
    }

    private static MoveInterpolatable MakeLift()
    {
        var lift = new SceneObject("Lift").Add<MoveInterpolatable>();
        lift.Transform.Position = Vector3.Up;
        lift.controlledTransform = lift.Object.Add<ControlledTransform>();
        lift.origin.type = lift.destination.type = MoveTarget.MoveTargetType.LocalPosition;
        lift.destination.positionVector = new Vector3(0f, 4f, 0f);
        return lift;
    }
}
