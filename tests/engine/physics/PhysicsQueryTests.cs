/*
 * Checks what physics queries report for balls, capsules and boxes: distances, normals, trigger
 * rules, buffer limits and scaled bounds. Each test places a few colliders in a fresh SteppedGame
 * and compares the queries with distances worked out by hand. Most queries follow a change
 * directly, with no frame in between, so they rely on colliders being up to date as soon as they
 * are changed. The margins are small on purpose: many checks sit just inside or just outside a
 * surface.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class PhysicsQueryTests
{
    private static readonly Vector3 One = Vector3.One;

    public static TheoryData<string> Shapes => ["ball", "capsule", "box", "turned box"];

    /// <summary>
    /// Each shape is centred at x = 3 and reaches 1 to the left, so one set of numbers fits them
    /// all. The box is a cube, which fills the same space after a turn of 90 degrees.
    /// </summary>
    [Theory]
    [MemberData(nameof(Shapes))]
    public void Ray_that_starts_inside_a_collider_does_not_hit_it(string shape)
    {
        using var game = new SteppedGame();
        Collider target = shape switch
        {
            "ball" => Props.Ball(new Vector3(3f, 1f, 2f), 1f),
            "capsule" => Capsule(new Vector3(3f, 1f, 2f)),
            _ => Props.Box(new Vector3(3f, 1f, 2f), One * 2f),
        };
        if (shape == "turned box") target.Transform.Rotation = Quaternion.Euler(0f, 90f, 0f);

        // The direction has a length of 7, yet the distance must come out in world units: from
        // -500 to the surface at 2 is 502.
        Assert.True(Physics.RayCast(new Vector3(-500f, 1f, 2f), Vector3.Right * 7f, out var hit));
        Assert.Same(target, hit.Collider);
        Assert.True(Props.Near(hit.Distance, 502f) && Props.Near(hit.Point, new Vector3(2f, 1f, 2f))
            && Props.Near(hit.Normal, Vector3.Left));

        // A ray that starts on the surface hits at distance 0 when it heads inwards and misses
        // when it heads outwards.
        Assert.True(Physics.RayCast(hit.Point, Vector3.Right, out var again) && Props.Near(again.Distance, 0f));
        Assert.False(Physics.RayCast(hit.Point, Vector3.Left, out _));
        Assert.False(Physics.RayCast(new Vector3(3f, 1f, 2f), Vector3.Right, out _));
        // The limit of 501.9 ends 0.1 short of the surface.
        Assert.False(Physics.RayCast(new Vector3(-500f, 1f, 2f), Vector3.Right, out _, 501.9f));
        // The ray passes 1.01 from the centre in both y and z, just outside the extent of 1.
        Assert.False(Physics.RayCast(new Vector3(-500f, 2.01f, 3.01f), Vector3.Right, out _));
    }

    [Fact]
    public void Ray_ignores_trigger_zones_by_default()
    {
        using var game = new SteppedGame();
        var floor = Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(20f, 1f, 20f));
        Props.Box(new Vector3(0f, 0.5f, 0f), One);
        Props.Box(new Vector3(5f, 0.5f, 0f), One * 4f).AsTrigger();

        // The ray starts in the middle of the small box, so it must leave that box unreported and
        // find the floor below.
        Assert.True(Physics.RayCast(new Vector3(0f, 0.5f, 0f), Vector3.Down, out var hit) && hit.Collider == floor);
        Assert.True(Physics.RayCast(new Vector3(5f, 1f, 0f), Vector3.Down, out hit) && hit.Collider == floor);
        // The zone is 4 high around y = 0.5, so its top is at 2.5 and the ray from 9 travels 6.5.
        Assert.True(Physics.RayCast(new Vector3(5f, 9f, 0f), Vector3.Down, out hit, triggers: TriggerRule.Report)
            && Props.Near(hit.Distance, 6.5f));
    }

    [Fact]
    public void Box_cast_along_a_floor_does_not_hit_the_floor()
    {
        using var game = new SteppedGame();
        Props.Box(new Vector3(20f, -0.5f, 0f), new Vector3(60f, 1f, 5f));
        // Half the size is 0.495, which leaves a gap of 0.005 between the cast box and the floor
        // at y = 0. With a full half of 0.5 the box would touch the floor from the start.
        var half = One * (0.99f * 0.5f);
        Assert.False(Physics.BoxCast(new Vector3(0f, 0.5f, 0f), half, Quaternion.Identity, Vector3.Right, out _, 39f));
        Props.Box(new Vector3(4f, 0.5f, 0f), One);
        Assert.True(Physics.BoxCast(new Vector3(0f, 0.5f, 0f), half, Quaternion.Identity, Vector3.Right, out var hit, 39f));
        // The near face of the obstacle is at 3.5, and 3.5 - 0.495 = 3.005.
        Assert.True(Props.Near(hit.Distance, 3.005f) && Props.Near(hit.Normal, Vector3.Left));
    }

    [Fact]
    public void Capsule_cast_over_a_distance_of_zero_finds_overlapping_colliders()
    {
        using var game = new SteppedGame();
        Props.Box(new Vector3(5f, 0f, 0f), new Vector3(1f, 10f, 10f));
        var hits = new RayHit[4];
        // The wall's face is at x = 4.5. Every call writes to the shared buffer, so the checks on
        // hits[0] below read the result of the latest call.
        int At(float x) => Physics.CapsuleCastAll(new Vector3(x, -0.5f, 0f), new Vector3(x, 0.5f, 0f), 0.4f, Vector3.Right, hits, 0f);
        Assert.Equal(0, At(4.5f - 0.4f - 0.01f));
        Assert.Equal(1, At(4.5f - 0.4f + 0.002f));
        // For an overlap at the start, the reported point is the middle of the capsule itself,
        // here x = 4.5 - 0.4 + 0.002 = 4.102, and the normal points back against the cast.
        Assert.True(hits[0].Distance == 0f && hits[0].Normal == Vector3.Left && Props.Near(hits[0].Point, new Vector3(4.102f, 0f, 0f)));
    }

    [Fact]
    public void Sphere_cast_ignores_a_collider_that_surrounds_its_start()
    {
        using var game = new SteppedGame();
        var around = Props.Box(default, One * 3f);
        var ahead = Props.Box(new Vector3(10f, 0f, 0f), One * 2f);
        // The near face of the box ahead is at 9, so the sphere of radius 0.5 stops after 8.5.
        Assert.True(Physics.SphereCast(default, 0.5f, Vector3.Right, out var hit) && hit.Collider == ahead
            && Props.Near(hit.Distance, 8.5f));
        var hits = new RayHit[4];
        // SphereCastAll keeps the surrounding box as a hit at distance 0, which SphereCast leaves
        // out. The order of the hits is not checked.
        Assert.Equal(2, Physics.SphereCastAll(default, 0.5f, Vector3.Right, hits));
        Assert.Contains(hits, h => h.Collider == around && h.Distance == 0f);
        Assert.Contains(hits, h => h.Collider == ahead && Props.Near(h.Point, new Vector3(9f, 0f, 0f)));
    }

    [Fact]
    public void Moved_collider_is_immediately_found_at_its_new_position()
    {
        using var game = new SteppedGame();
        var parent = new SceneObject("Parent");
        var ball = Props.Ball(default, 0.5f);
        // No frame runs after the next line, so every later query must see the change before it
        // without the help of a physics step.
        Time.Scale = 0f;
        game.StepFrames(1);
        bool At(float x) => Physics.CheckSphere(new Vector3(x, 0f, 0f), 0.1f);

        Assert.True(At(0f));
        ball.Transform.Position = new Vector3(3f, 0f, 0f);
        Assert.True(At(3f) && !At(0f));
        ball.Radius = 2f;
        // With a radius of 2 the ball at x = 3 begins at x = 1, so a probe at 1.2 touches it.
        Assert.True(At(1.2f));
        ball.Enabled = false;
        Assert.False(At(3f));
        ball.Enabled = true;
        Assert.True(At(3f));
        ball.Object.SetActive(false);
        Assert.False(At(3f));
        ball.Object.SetActive(true);
        ball.Transform.SetParent(parent.Transform);
        parent.Transform.Position = new Vector3(10f, 0f, 0f);
        Assert.True(At(13f) && !At(3f));
        parent.Transform.LocalScale = One * 0.1f;
        // The parent's scale shrinks the local offset of 3 to 0.3 and the radius of 2 to 0.2. The
        // ball now spans 10.1 to 10.5, out of reach of the probe that starts at 10.6.
        Assert.True(At(10.3f) && !At(10.7f));
        ball.Object.Layer = 7;
        // The mask has every layer but 7, the one the ball was just moved to.
        Assert.False(Physics.CheckSphere(new Vector3(10.3f, 0f, 0f), 0.1f, ~(1 << 7)));
        ball.Object.Destroy();
        Assert.False(At(10.3f));
    }

    [Fact]
    public void Physics_query_returns_only_as_many_results_as_fit_into_its_buffer()
    {
        using var game = new SteppedGame();
        for (var i = 0; i < 9; i++) Props.Ball(new Vector3(i * 2f + 2f, 0f, 0f), 0.5f);
        Assert.Equal(4, Physics.RayCastAll(default, Vector3.Right, new RayHit[4]));
        Assert.Equal(9, Physics.RayCastAll(default, Vector3.Right, new RayHit[16]));
        Assert.Equal(4, Physics.OverlapSphere(default, 100f, new Collider[4]));
        Assert.Equal(9, Physics.OverlapSphere(default, 100f, new Collider[16]));
    }

    [Fact]
    public void Invalid_size_or_position_of_a_collider_is_rejected()
    {
        using var game = new SteppedGame();
        var ball = Props.Ball(default, 1f);
        ball.Radius = 0f;
        // A radius of 0 takes the ball out of queries, even for a probe at its very centre.
        Assert.False(Physics.CheckSphere(default, 1f));
        Assert.False(Physics.CheckSphere(default, 0f));
        ball.Radius = 1f;
        ball.Radius = float.NaN;
        ball.Transform.Position = new Vector3(float.NaN, 0f, 0f);
        // The NaN values must not take hold: the ball is still found at the origin, and it accepts
        // a valid position afterwards.
        Assert.True(Physics.CheckSphere(default, 0.1f));
        Assert.Equal(2, game.Log.Count);
        ball.Transform.Position = new Vector3(5f, 0f, 0f);
        Assert.True(Physics.CheckSphere(new Vector3(5f, 0f, 0f), 0.1f));
    }

    [Fact]
    public void Scaling_an_object_also_scales_its_collider()
    {
        using var game = new SteppedGame();
        var box = Props.Box(default, One);
        var ball = Props.Ball(default, 0.5f);
        var capsule = Capsule(default);
        foreach (var thing in new Collider[] { box, ball, capsule }) thing.Transform.LocalScale = new Vector3(2f, 3f, 4f);
        Assert.Equal(new Vector3(2f, 3f, 4f), box.Bounds.Size);
        // A ball stays round by taking the largest scale factor: 0.5 * 2 * 4 = 4.
        Assert.Equal(new Vector3(4f, 4f, 4f), ball.Bounds.Size);
        // The radius of 1 is scaled by the larger of x and z, and the height of 4 by y.
        Assert.Equal(new Vector3(8f, 12f, 8f), capsule.Bounds.Size);

        box.Enabled = false;
        box.Object.SetActive(false);
        box.Transform.Position = new Vector3(9f, 0f, 0f);
        // Bounds must follow the transform even while the collider is disabled and its object
        // inactive. The scaled box is 2 wide, so its nearest point to the origin is at 9 - 1 = 8,
        // yet a ray towards it finds nothing.
        Assert.Equal(9f, box.Bounds.center.x);
        Assert.Equal(new Vector3(8f, 0f, 0f), box.ClosestPointOnBounds(default));
        Assert.False(box.RayCast(new Ray(default, Vector3.Right), out _));
    }

    private static CapsuleCollider Capsule(Vector3 position)
    {
        // The height includes the round ends, so this capsule reaches 2 above and 2 below its
        // centre.
        var capsule = Props.Make<CapsuleCollider>(position, "Capsule");
        capsule.Radius = 1f;
        capsule.Height = 4f;
        return capsule;
    }
}
