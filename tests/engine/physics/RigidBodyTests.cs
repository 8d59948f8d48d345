/*
 * Checks how a rigid body handles movement requests, constraints and sweeps. The movement tests
 * queue a target with MoveTo or TurnTo, let SteppedGame run frames and only then read the result,
 * because a request takes effect in a physics step and not in the call. The sweep test runs no
 * frames and queries the scene directly after placing the body.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class RigidBodyTests
{
    private static readonly Vector3 Right = Vector3.Right;

    [Fact]
    public void Rigid_body_reaches_its_requested_position_in_the_next_physics_step()
    {
        using var game = new SteppedGame();
        var body = Body(default);
        var child = Body(default);
        child.Transform.SetParent(body.Transform);
        child.Transform.LocalPosition = Vector3.Up;
        Props.Box(new Vector3(2f, 0f, 0f), Vector3.One);

        body.MoveTo(Right);
        // Targets are absolute and the later one wins: the body must end at x = 4, not at 1 or at
        // 1 + 4 = 5.
        body.MoveTo(Right * 4f);
        body.TurnTo(Quaternion.Euler(0f, 0f, 90f));
        Assert.Equal(default, body.Position);
        // At time scale 0 the frames must neither carry out the request nor drop it; it is still
        // pending when the scale returns to 1.
        Time.Scale = 0f;
        game.StepFrames(2);
        Assert.Equal(default, body.Position);
        Time.Scale = 1f;
        game.StepFrames(1);
        Assert.Equal(Right * 4f, body.Position);
        // The quarter turn about z takes the child's offset (0, 1, 0) to (-1, 0, 0), so it ends at
        // 4 - 1 = 3.
        Assert.True(Props.Near(child.Position, new Vector3(3f, 0f, 0f)));
        Assert.Equal(Vector3.Up, child.Transform.LocalPosition);
    }

    [Fact]
    public void Rigid_body_completes_a_requested_movement_even_if_its_parent_changes()
    {
        using var game = new SteppedGame();
        var body = Body(default);
        body.MoveTo(Right);
        body.Transform.SetParent(new SceneObject("Cart").Transform);
        game.StepFrames(1);
        Assert.Equal(Right, body.Position);
    }

    [Theory]
    [InlineData("placed")]
    [InlineData("deactivated")]
    public void Requested_movement_of_a_rigid_body_can_be_cancelled(string how)
    {
        using var game = new SteppedGame();
        var body = Body(default);
        body.MoveTo(Right);
        // The body is already at this position, so it is the assignment itself that has to cancel
        // the request, not a change of value.
        if (how == "placed") body.Transform.Position = default;
        else body.Object.SetActive(false);
        body.Object.SetActive(true);
        game.StepFrames(1);
        Assert.Equal(default, body.Position);
    }

    [Fact]
    public void Requested_movement_cannot_move_a_rigid_body_along_its_frozen_axes()
    {
        using var game = new SteppedGame();
        var body = Body(default);
        body.Constraints =
            BodyConstraints.FreezePositionX | BodyConstraints.FreezePositionZ
            | BodyConstraints.FreezeRotationX | BodyConstraints.FreezeRotationZ;
        Assert.Equal(2 + 8 + 16 + 64, (int)body.Constraints);
        body.MoveTo(Vector3.One);
        body.TurnTo(Quaternion.Euler(0f, 50f, 0f) * Quaternion.Euler(0f, 20f, 0f));
        game.StepFrames(1);
        // Only y is free, so the target (1, 1, 1) is reduced to (0, 1, 0). The turn about y is
        // free too and arrives in full: 50 + 20 = 70 degrees.
        Assert.Equal(Vector3.Up, body.Position);
        Assert.True(Props.Near(body.Rotation * Vector3.Forward, Quaternion.Euler(0f, 70f, 0f) * Vector3.Forward));
        // Constraints limit requested movement only; a direct assignment still sets all three
        // axes.
        body.Position = Vector3.One;
        Assert.Equal(Vector3.One, body.Position);
    }

    [Fact]
    public void Sweep_test_of_a_rigid_body_ignores_trigger_zones()
    {
        using var game = new SteppedGame();
        var body = Body(default);
        var own = Props.Box(new Vector3(1.5f, 0f, 0f), Vector3.One * 0.5f);
        own.Transform.SetParent(body.Transform);
        Props.Box(new Vector3(4f, 0f, 0f), Vector3.One).AsTrigger();
        var ignored = Props.Box(new Vector3(5f, 0f, 0f), Vector3.One);
        var wall = Props.Box(new Vector3(8f, 0f, 0f), Vector3.One);
        // The child box belongs to the body's sweep, so the pair must be ignored for both
        // colliders or the nearer box would be hit.
        foreach (var part in new[] { own, body.Get<BoxCollider>()! }) Physics.IgnorePair(part, ignored);

        body.Position = Right;
        Assert.True(body.Sweep(Right, out var hit) && hit.Collider == wall);
        // The child's front is at 1 + 1.5 + 0.25 = 2.75 and the wall's near face at 8 - 0.5 = 7.5,
        // which leaves 4.75. A sweep limited to 4 therefore finds nothing.
        Assert.True(Props.Near(hit.Distance, 7.5f - 2.75f), $"{hit.Distance}");
        Assert.False(body.Sweep(Right, out _, 4f));
        Physics.IgnorePair(own, ignored, false);
        Assert.True(body.Sweep(Right, out hit) && hit.Collider == ignored && Props.Near(hit.Distance, 4.5f - 2.75f));
        own.Enabled = false;
        // Without the child, the body's own front at 1 + 0.5 = 1.5 leads, and that collider still
        // ignores the nearer box.
        Assert.True(body.Sweep(Right, out hit) && hit.Collider == wall && Props.Near(hit.Distance, 7.5f - 1.5f));
    }

    private static RigidBody Body(Vector3 position) => Props.Box(position, Vector3.One).WithBody().Body!;
}
