/*
 * Builds small scenes and checks where components put or turn an object: copying, jumping,
 * locking, facing targets, rotating and following a curve. One test checks stencil values on a
 * child's renderer instead. Each test creates its own SteppedGame, builds its scene in game.Build
 * and lets time pass only through Step and StepFrames, at 60 frames a second. Several tests write
 * a component's state with Snapshot.Write, change the scene and read the state back, which shows
 * what a snapshot restores and what it leaves as it is.
 */
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Movers;

/// <summary>Tests components that position one object relative to another.</summary>
public sealed class ObjectPositionTests
{
    [Theory]
    [InlineData(TransformCopyPingable.TransformDirection.TargetToThis)]
    [InlineData(TransformCopyPingable.TransformDirection.ThisToTarget)]
    public void Object_can_follow_the_position_of_another_one(TransformCopyPingable.TransformDirection direction)
    {
        using var game = new SteppedGame();
        var copier = game.Build(() =>
        {
            var copier = new Level().Place<TransformCopyPingable>();
            copier.target = new SceneObject("Other").Transform;
            copier.copyValues = TransformCopyPingable.TransformValues.Position;
            copier.transformDirection = direction;
            return copier;
        });
        // ThisToTarget moves the component's own object to the target, so the target leads.
        // TargetToThis is the other way round.
        var takes = direction == TransformCopyPingable.TransformDirection.ThisToTarget;
        var (leader, follower) = takes ? (copier.target!, copier.Transform) : (copier.Transform, copier.target!);
        game.StepFrames(1);
        leader.Position = new Vector3(1f, 2f, 3f);
        leader.Rotation = Quaternion.Euler(0f, 90f, 0f);
        // A plain ping copies once, and only the position, so the leader's 90 degrees must not
        // reach the follower. The follower then stays at (1, 2, 3) when the leader returns to the
        // origin, until a ping with true makes a later frame copy again.
        Send(copier, new PingParameter());
        Assert.Equal(leader.Position, follower.Position);
        Assert.Equal(Quaternion.Identity, follower.Rotation);
        leader.Position = default;
        game.StepFrames(1);
        Assert.NotEqual(leader.Position, follower.Position);
        Send(copier, new PingParameter(true));
        game.StepFrames(1);
        Assert.Equal(leader.Position, follower.Position);
    }

    /// <summary>The save manager places the hero, so other components must not move him when a save is loaded.</summary>
    [Theory]
    [InlineData(TransformCopyPingable.TransformDirection.TargetToThis, 0f)]
    [InlineData(TransformCopyPingable.TransformDirection.ThisToTarget, 7f)]
    public void Loading_can_move_an_object_to_the_hero_but_not_the_hero(TransformCopyPingable.TransformDirection direction, float expected)
    {
        using var game = new SteppedGame();
        var (hero, copier) = game.Build(() =>
        {
            var copier = new Level().Place<TransformCopyPingable>();
            copier.autofillTarget = Tag.Player;
            copier.copyValues = TransformCopyPingable.TransformValues.Position;
            copier.transformDirection = direction;
            return (Level.Hero(), copier);
        });
        game.StepFrames(2);
        var saved = Snapshot.Write(copier);
        // The snapshot was taken with both objects at x = 0. Loading it either moves the copier to
        // where the hero is now, x = 7, or, where the hero would be the one to move, leaves both
        // in place.
        hero.Position = new Vector3(7f, 0f, 0f);
        Snapshot.Read(copier, saved);
        Assert.Equal((7f, expected), (hero.Position.x, copier.Transform.Position.x));
    }

    [Fact]
    public void Save_can_be_loaded_after_the_target_of_an_object_was_destroyed()
    {
        using var game = new SteppedGame();
        var (copier, hermit) = game.Build(static () =>
        {
            var level = new Level();
            var copier = level.Place<TransformCopyPingable>();
            copier.target = new SceneObject("Other").Transform;
            copier.copyValues = TransformCopyPingable.TransformValues.Position;
            return (copier, level.Place<TransformCopyPingable>());
        });
        game.StepFrames(1);
        copier.target!.Position = new Vector3(4f, 0f, 0f);
        byte[] saved = Snapshot.Write(copier), alone = Snapshot.Write(hermit);
        // The target is moved away so that the 4 below can only come from the snapshot.
        copier.target.Position = default;
        Snapshot.Read(copier, saved);
        Assert.Equal(4f, copier.target.Position.x);
        // With its target gone, the copier must still load its state without a log entry, and so
        // must the hermit, which never had a target.
        copier.target.Object.Destroy();
        game.StepFrames(1);
        Snapshot.Read(copier, saved);
        Snapshot.Read(hermit, alone);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Jumping_object_reaches_its_target_even_after_loading()
    {
        using var game = new SteppedGame();
        var (jump, frog, begun, landed) = game.Build(static () =>
        {
            var level = new Level();
            // The jumping component marks the landing place, and the frog starts at the origin.
            // The jump takes one second, so after half of it the frog is at x = 2, at height 2 on
            // its arc, with 30 frames left.
            var jump = level.Place<TransformJumpPingable>(position: new Vector3(4f, 0f, 0f));
            jump.controlledTransform = level.Place<ControlledTransform>("Frog");
            jump.rotateToTarget = true;
            jump.Transform.Rotation = Quaternion.Euler(0f, 80f, 0f);
            return (jump, jump.controlledTransform.Transform, level.Place<Lamp>(), level.Place<Lamp>());
        });
        jump.onBegin.Add(begun);
        jump.onComplete.Add(landed);
        game.StepFrames(1);
        Send(jump, new PingParameter());
        game.Step(0.5);
        Assert.True((frog.Position - new Vector3(2f, 2f, 0f)).Length < 1e-4f);
        Assert.True(begun.AppearEnabled);
        var saved = Snapshot.Write(jump);
        for (var round = 0; round < 2; round++)
        {
            game.StepFrames(29);
            Assert.True(jump.IsJumping);
            game.StepFrames(1);
            Assert.False(jump.IsJumping);
            Assert.Equal(new Vector3(4f, 0f, 0f), frog.Position);
            Assert.Equal(80f, frog.EulerAngles.y, 0.01f);
            Assert.True(landed.AppearEnabled);
            // These seconds separate the load from the save. A jump that depended on absolute time
            // would be over at once in the second round, but it must again take exactly 30 frames.
            game.Step(3.0);
            Snapshot.Read(jump, saved);
        }
    }

    [Fact]
    public void Locked_object_moves_to_its_new_target_position_and_rotation()
    {
        using var game = new SteppedGame();
        var held = game.Build(static () =>
        {
            var held = new SceneObject("Held").Add<TransformLockVimbrel>();
            held.updateConstraint = TransformLockVimbrel.UpdateConstraint.AlwaysUpdate;
            return held;
        });
        // Until it is given a target position, the lock must leave the object where it was put and
        // not pull it back to the origin.
        held.Transform.Position = new Vector3(1f, 0f, 0f);
        game.StepFrames(2);
        Assert.Equal(1f, held.Transform.Position.x);
        held.TargetPosition = new Vector3(0f, 5f, 0f);
        held.TargetRotation = Quaternion.Euler(0f, 90f, 0f);
        game.StepFrames(1);
        Assert.Equal(5f, held.Transform.Position.y);
        Assert.Equal(90f, held.Transform.EulerAngles.y, 0.01f);
    }

    [Fact]
    public void Object_turns_towards_the_centre_of_its_targets()
    {
        using var game = new SteppedGame();
        var (face, hero) = game.Build(static () =>
        {
            var level = new Level();
            var face = level.Place<FaceTargetPingable>();
            face.controlledTransform = level.AddTo<ControlledTransform>(face);
            face.speed = 45f;
            face.lockX = true;
            face.includePlayerInTargets = true;
            // Together with the hero at (10, 0, -1) this gives the centre (10, 4, 0), at a yaw of
            // 90 degrees. Without lockX the height of 4 would also tilt the object.
            face.targets = [new SceneObject("Above") { Transform = { Position = new Vector3(10f, 8f, 1f) } }.Transform];
            return (face, Level.Hero(new Vector3(10f, 0f, -1f)));
        });
        game.StepFrames(1);
        Send(face, new PingParameter(true));
        game.Step(1.0);
        Assert.Equal(45f, face.Transform.EulerAngles.y, 0.5f);
        TimeManager.Instance.PauseGame();
        game.Step(10.0);
        Assert.Equal(45f, face.Transform.EulerAngles.y, 0.5f);
        TimeManager.Instance.UnPauseGame();
        // The 45 degrees left take one second at this speed. The extra 0.1 seconds show that the
        // turn ends at the target angle and does not overshoot.
        game.Step(1.1);
        Assert.Equal(90f, face.Transform.EulerAngles.y, 0.01f);
        Assert.Equal(0f, face.Transform.EulerAngles.x, 0.01f);
        Send(face, new PingParameter(false));
        // The centre is now (0, 4, -10), at a yaw of 180 degrees. The ping with false has ended
        // the slow turning, and the plain ping below must turn the object the whole way at once,
        // with no frame in between.
        hero.Position = new Vector3(-10f, 0f, -21f);
        game.StepFrames(1);
        Send(face, new PingParameter());
        Assert.Equal(180f, face.Transform.EulerAngles.y, 0.01f);
    }

    [Fact]
    public void Stencil_settings_of_an_object_apply_to_its_child_objects()
    {
        using var game = new SteppedGame();
        var (stencil, renderer) = game.Build(static () =>
        {
            var stencil = new Level().Place<StencilModifierPingable>();
            (stencil.stencil, stencil.stencilMask) = (3, 7);
            var child = new SceneObject("Child");
            child.Transform.SetParent(stencil.Transform);
            // The null entry must be skipped. The renderer sits on a child, so the values must be
            // passed down from the listed transform.
            stencil.targets = [null!, stencil.Transform];
            return (stencil, child.Add<MeshRenderer>());
        });
        game.StepFrames(1);
        var untouched = Snapshot.Write(stencil);
        Send(stencil, new PingParameter());
        Assert.Equal((3f, 7f), Values());
        Snapshot.Read(stencil, untouched);
        Assert.Equal((0f, 0f), Values());

        (float, float) Values()
        {
            var block = new PropertyBlock();
            renderer.GetPropertyBlock(block);
            return (block.GetFloat(StencilModifierPingable.STENCIL_PROPERTY),
                block.GetFloat(StencilModifierPingable.STENCIL_MASK_PROPERTY));
        }
    }

    [Theory]
    [InlineData(AnimatorUpdateMode.Normal)]
    [InlineData(AnimatorUpdateMode.Physics)]
    public void Turntable_stands_still_while_the_game_is_paused(AnimatorUpdateMode time)
    {
        using var game = new SteppedGame();
        var table = game.Build(() =>
        {
            var level = new Level();
            var table = level.Place<SustainedRotationAroundAxisPingable>();
            table.controlledTransform = level.AddTo<ControlledTransform>(table);
            table.axis = Axis.YAxis;
            table.rotationSpeed = 30f;
            table.time = time;
            return table;
        });
        game.Step(1.0);
        Assert.Equal(30f, table.Transform.EulerAngles.y, 0.6f);
        // Loading this snapshot restores the speed of 30 but not the angle: the table stays at
        // 120, stands still while the scale is zero and then needs one second to reach 150.
        var saved = Snapshot.Write(table);
        Send(table, new PingParameter { parameterType = PingParameterType.Float, floatParameter = 90f });
        game.Step(1.0);
        Assert.Equal(120f, table.Transform.EulerAngles.y, 0.6f);
        Snapshot.Read(table, saved);
        Time.Scale = 0f;
        game.Step(5.0);
        Time.Scale = 1f;
        game.Step(1.0);
        Assert.Equal(150f, table.Transform.EulerAngles.y, 0.6f);
    }

    [Fact]
    public void Buoy_follows_its_position_curve_and_rotates_with_its_height()
    {
        using var game = new SteppedGame();
        var buoy = game.Build(static () =>
        {
            var buoy = new SceneObject("Buoy") { Transform = { Position = new Vector3(1f, 10f, 0f) } }.Add<PositionCurve>();
            // The curve returns its input for times from 0 to 10. After three seconds the input is
            // (3 + 1) * 0.5 = 2, the scale makes it 4, and the start height of 10 gives 14. Adding
            // the offset after the time scale would give 15.
            buoy.yTranslation = new Curve(new CurveKey(0f, 0f, 1f, 1f), new CurveKey(10f, 10f, 1f, 1f));
            buoy.scale = 2f;
            buoy.timeScale = 0.5f;
            buoy.timeOffset = 1f;
            var screw = buoy.Object.Add<RotationFromWorldPos>();
            screw.worldPosAxis = Axis.YAxis;
            screw.rotationMultiplier = 10f;
            return buoy;
        });
        game.Step(3.0);
        Assert.Equal(new Vector3(1f, 14f, 0f), buoy.Transform.Position);
        // A height of 14 times 10 gives 140 degrees. The height of the frame before would be 0.17
        // degrees short, so the rotation must use the position of the same frame.
        Assert.Equal(140f, buoy.Transform.EulerAngles.y, 0.01f);
    }

    private static void Send(PingableStateBehaviour receiver, PingParameter parameter) => receiver.Ping(null, parameter, 0f, 0);
}
