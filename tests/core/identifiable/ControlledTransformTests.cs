/*
 * Checks how a ControlledTransform saves, loads, moves and forwards parent-change events, mostly
 * on a crate that sits on a raised shelf. The tests advance a SteppedGame by hand, so a check
 * before a step sees what took effect at once and a check after it sees what the frames applied.
 * The save tests capture a SavedState, let the crate change or build another, then load and
 * compare.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

public sealed class ControlledTransformTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Moved_object_returns_to_its_saved_position_after_loading(bool sceneIsReloaded)
    {
        using var game = new SteppedGame();
        var crate = game.Build(MakeCrate);
        game.StepFrames(2);
        crate.WarpPosition(new Vector3(4f, 1f, 2f));
        crate.RotateAroundAxis(Axis.WorldYAxis, 90f);
        crate.LocalScale = new Vector3(1f, 2f, 1f);
        crate.Constraints = BodyConstraints.FreezePositionY;
        // Captured after the last change to the crate. Both branches below leave it at a different
        // position, so the position check can pass only if LoadInto brings the saved one back.
        var saved = SavedState.Of(crate);

        if (sceneIsReloaded)
        {
            crate = game.Build(MakeCrate);
            game.StepFrames(2);
        }
        else
        {
            crate.WarpPosition(new Vector3(-3f, 0f, 0f));
            crate.Constraints = BodyConstraints.None;
        }

        saved.LoadInto(crate);
        game.StepFrames(2);
        Assert.Equal(new Vector3(4f, 1f, 2f), crate.Position);
        Assert.True(crate.Forward == Vector3.Right);
        Assert.Equal(2f, crate.LocalScale.y);
        Assert.Equal(BodyConstraints.FreezePositionY, crate.Constraints);
    }

    [Fact]
    public void Unmoved_object_needs_only_one_byte_in_the_save()
    {
        using var game = new SteppedGame();
        var crate = game.Build(MakeCrate);
        var place = crate.LocalPosition;
        game.StepFrames(1);
        // The nudge is tiny, yet large enough to change the float 1 held in x. The save must still
        // count the crate as unmoved, and loading must return it to the place before the nudge.
        crate.LocalPosition += new Vector3(4e-6f, 0f, 0f);
        var saved = SavedState.Of(crate);
        Assert.Equal([1, 1, 0, 0, 0, 0], saved.Bytes);
        crate.WarpPosition(new Vector3(9f, 9f, 9f));
        saved.LoadInto(crate);
        Assert.True(crate.LocalPosition.Equals(place));
    }

    [Fact]
    public void Loading_resets_the_velocity_of_a_falling_object()
    {
        using var game = new SteppedGame();
        var crate = game.Build(MakeCrate);
        crate.Rigidbody!.IsKinematic = false;
        var saved = SavedState.Of(crate);
        game.Step(1.0);
        Assert.True(crate.Rigidbody.Velocity.y < -5f);
        saved.LoadInto(crate);
        Assert.Equal(Vector3.Zero, crate.Rigidbody.Velocity);
    }

    [Fact]
    public void Teleported_object_moves_without_waiting_for_a_physics_step()
    {
        using var game = new SteppedGame();
        var crate = game.Build(MakeCrate);
        crate.allowRigidbodyInterpolation = true;
        var start = crate.Position;
        crate.Position = start + Vector3.Right;
        // With interpolation on, a position set through the property shows up only after stepping,
        // while the warp below shows at once. The shelf is at (0, 2, 0), so local (1, 1, 1)
        // becomes (1, 3, 1).
        Assert.Equal(start, crate.Position);
        game.StepFrames(2);
        Assert.Equal(start + Vector3.Right, crate.Position);
        crate.WarpPositionLocal(Vector3.One);
        Assert.Equal(crate.Transform.Parent!.TransformPoint(Vector3.One), crate.Position);
    }

    [Fact]
    public void Walk_animation_moves_a_character_the_full_distance_at_high_frame_rates()
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Walker");
        controller.Layer("Body").State("Walk", new AnimationClip("Walk", 1f, loops: true).Travel(new Vector3(0f, 0f, 1f)));
        var walker = game.Build(() =>
        {
            var thing = new SceneObject("Walker");
            thing.Add<Animator>().Controller = controller;
            var moving = thing.Add<ControlledTransform>();
            moving.rigidbody = thing.Add<RigidBody>();
            moving.allowRigidbodyInterpolation = true;
            moving.animatorInfluence = ControlledTransform.AnimatorTransformType.Position;
            moving.controlledAnimator = thing.Add<ControlledAnimator>();
            moving.controlledAnimator.animator = thing.Get<Animator>();
            return moving;
        });
        game.Step(0.1);
        var start = walker.Position.z;
        // Runs several frames per physics step.
        game.Step(0.5, 1.0 / 400.0);
        // The clip travels 1 unit per second, so half a second adds 0.5. Each frame contributes
        // just 0.0025, and losing the frames between physics steps would leave the walker far
        // short.
        Assert.Equal(0.5f, walker.Position.z - start, 0.03f);
    }

    [Fact]
    public void Handler_removed_and_added_again_in_the_same_frame_is_called_only_once()
    {
        using var game = new SteppedGame();
        var crate = game.Build(MakeCrate);
        var heard = 0;
        crate.OnTransformParentChanged += Hear;
        crate.OnTransformParentChanged -= Hear;
        // One subscription is left at this point. A forwarder surviving from the first would count
        // the parent change twice, and a late clean-up after the removal could lose it altogether.
        crate.OnTransformParentChanged += Hear;
        game.StepFrames(2);
        crate.Transform.SetParent(null);
        Assert.Equal(1, heard);
        crate.OnTransformParentChanged -= Hear;
        game.StepFrames(1);
        Assert.DoesNotContain(crate.Object.Components, component => component is EventForwarderBase);

        void Hear(Transform transform) => heard++;
    }

    /// <summary>
    /// LocalPosition is set after the parent, so the crate ends at world (1, 2.1, 0) whatever
    /// SetParent does to the local values. The raised shelf keeps local and world positions apart.
    /// </summary>
    private static ControlledTransform MakeCrate()
    {
        var shelf = new SceneObject("Shelf");
        shelf.Transform.Position = new Vector3(0f, 2f, 0f);
        var crate = new SceneObject("Crate");
        crate.Transform.SetParent(shelf.Transform);
        crate.Transform.LocalPosition = new Vector3(1f, 0.1f, 0f);
        var moving = crate.Add<ControlledTransform>();
        moving.rigidbody = crate.Add<RigidBody>();
        moving.Identifier = 5;
        return moving;
    }
}
