/*
 * Checks how rigid bodies respond to gravity, forces, frozen axes and floors over simulated time.
 * Each test builds a floor where it needs one, makes bodies mostly through Crate, steps the game
 * and compares the result with simple motion formulas or a resting height. The simulation is only
 * approximate, so most checks allow a tolerance, while frozen and kinematic values that must not
 * change at all are compared exactly.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class RigidBodyForceTests
{
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Falling_rigid_body_comes_to_rest_on_the_floor(bool asMesh, bool isHollow)
    {
        using var game = new SteppedGame();
        // Both floors cover x and z from 0 to 20 with their top at y = 0, so the same numbers hold
        // for each.
        if (asMesh) Props.Ground(20, 20, (_, _) => 0f);
        else Props.Box(new Vector3(10f, -0.5f, 10f), new Vector3(20f, 1f, 20f));
        var crate = Crate(new Vector3(10f, 3f, 10f), isHollow);
        var ears = crate.Object.Add<Ears>();
        game.Step(0.5);
        // Free fall for 0.5 seconds covers 0.5 * 9.81 * 0.25, about 1.23, which puts the crate
        // near y = 1.77.
        Assert.InRange(crate.Position.y, 3f - 0.5f * 9.81f * 0.25f - 0.1f, 3f - 0.5f * 9.81f * 0.25f + 0.1f);
        game.Step(4.0);
        Assert.True(Props.Near(crate.Position, new Vector3(10f, 0.5f, 10f), 0.03f), $"{crate.Position}");
        // Exactly one hit is expected, so the crate must not bounce off or lose contact while it
        // settles.
        Assert.Equal($"hit {(asMesh ? "Ground" : "Box")}", ears.Take());
    }

    [Fact]
    public void Force_cannot_move_a_rigid_body_along_its_frozen_axes()
    {
        using var game = new SteppedGame();
        var crate = Crate(default);
        crate.UseGravity = false;
        // The force acts for a single step only: 60 applied once must carry the crate about as far
        // in a second as an impulse of 1.
        crate.AddForce(new Vector3(60f, 0f, 0f));
        crate.AddImpulse(new Vector3(0f, 0f, 1f));
        crate.Constraints = BodyConstraints.FreezePositionY | BodyConstraints.FreezeRotationX;
        crate.AddTorque(new Vector3(10f, 10f, 0f));
        crate.AddTorque(new Vector3(0f, float.NaN, 0f));
        game.Step(1.0);
        // The torque with NaN is logged and dropped, and the valid torque before it still takes
        // effect.
        Assert.Single(game.Log);
        Assert.True(Props.Near(crate.Position.x, 1f, 0.1f) && Props.Near(crate.Position.z, 1f, 0.1f)
            && crate.Position.y == 0f, $"{crate.Position}");
        Assert.True(crate.AngularVelocity.y > 1f && Props.Near(crate.AngularVelocity.x, 0f));
        // The crate has turned about its vertical axis but has not tilted, since rotation about x
        // is frozen.
        Assert.True(Vector3.Angle(crate.Transform.Up, Vector3.Up) < 1f && Vector3.Angle(crate.Transform.Forward, Vector3.Forward) > 1f);

        crate.IsKinematic = true;
        var stand = crate.Position;
        // A kinematic body ignores impulses, and its earlier velocity must be gone as well.
        crate.AddImpulse(Vector3.One);
        game.Step(1.0);
        Assert.True(crate.Position == stand && crate.Velocity == default);
    }

    [Fact]
    public void Small_rigid_body_does_not_fly_too_far_after_a_strong_push()
    {
        using var game = new SteppedGame();
        Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(40f, 1f, 40f));
        var splinter = Crate(new Vector3(0f, 0.5f, 0f));
        splinter.Transform.LocalScale = Vector3.One * 0.1f;
        splinter.AddForce(new Vector3(100f, 400f, 0f));
        splinter.AddRelativeTorque(new Vector3(200f, 500f, 200f));
        game.StepFrames(3);
        // The lower bound shows that the torque took effect, the upper one that the spin stays
        // limited.
        Assert.InRange(splinter.AngularVelocity.Length, 360f, 721f);
        game.Step(5.0);
        // At a scale of 0.1 the crate rests with its centre at 0.05.
        Assert.True(Props.Near(splinter.Position.y, 0.05f, 0.05f) && splinter.Position.x is > 0.5f and < 15f, $"{splinter.Position}");
    }

    [Fact]
    public void Rigid_body_with_a_frozen_position_is_not_moved_by_a_collision()
    {
        using var game = new SteppedGame();
        Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(40f, 1f, 40f));
        // The ball starts 0.1 deep in the floor, so the solver has a reason to push it out, which
        // the frozen position must prevent.
        var ball = Props.Ball(new Vector3(0f, 0.4f, 0f), 0.5f).WithBody().Body!;
        ball.Constraints = BodyConstraints.FreezePosition | BodyConstraints.FreezeRotationX | BodyConstraints.FreezeRotationY;
        ball.IsKinematic = false;
        game.Step(1.0);
        Assert.True(Props.Near(ball.Position, new Vector3(0f, 0.4f, 0f)), $"{ball.Position}");
    }

    [Fact]
    public void Rigid_body_falls_through_a_floor_on_an_ignored_layer()
    {
        using var game = new SteppedGame();
        var floor = Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(20f, 1f, 20f));
        var (crate, passing) = (Crate(new Vector3(0f, 0.6f, 0f)), Crate(new Vector3(4f, 0.6f, 0f)));
        passing.Object.Layer = GameLayers.PlayerCollidable;
        game.Step(1.0);
        Assert.True(crate.Position.y > 0.4f && passing.Position.y < -2f);
        // The floor's top drops to y = -2. The resting crate must notice that and fall to -1.5.
        floor.Transform.Position += new Vector3(0f, -2f, 0f);
        game.Step(2.0);
        Assert.True(Props.Near(crate.Position.y, -1.5f, 0.03f), $"{crate.Position}");
        crate.Position = new Vector3(0f, 5f, 0f);
        crate.Velocity = new Vector3(0f, 3f, 0f);
        game.Step(0.1);
        // Starting upwards at 3, the crate gains about 0.25 in 0.1 seconds, so both the new
        // position and the new velocity must have been used.
        Assert.True(crate.Position.y > 5.1f);
    }

    /// <summary>
    /// Makes a cube with sides of 1, either as a box or as a surface of triangles. Props.Surface
    /// takes no position, so it is set on the body, and the body is then made dynamic because
    /// WithBody leaves it kinematic.
    /// </summary>
    private static RigidBody Crate(Vector3 position, bool isHollow = false)
    {
        var body = isHollow ? Props.Surface(Shapes.Cube().Vertices, Shapes.Cube().Triangles, "Crate").WithBody().Body!
            : Props.Box(position, Vector3.One, "Crate").WithBody().Body!;
        body.Position = position;
        body.IsKinematic = false;
        return body;
    }
}
