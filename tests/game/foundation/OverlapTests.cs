using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class OverlapTests
{
    [Theory]
    [InlineData(1f, 0f, true)]
    [InlineData(1.01f, 0f, false)]
    [InlineData(1.15f, 45f, true)]
    [InlineData(1.25f, 45f, false)]
    public void Overlap_check_considers_the_rotation_of_boxes(float distance, float degrees, bool meets)
    {
        var half = Vector3.One * 0.5f;
        Assert.Equal(meets, PhysicsReplacement.BoxIntersection(Vector3.Zero, half, Quaternion.Identity, new Vector3(distance, 0f), half,
            Quaternion.Euler(0f, degrees, 0f)));
    }

    [Fact]
    public void Object_counts_as_blocked_only_if_all_its_colliders_are_blocked()
    {
        using var game = new SteppedGame();
        var wall = new SceneObject("Wall").Add<BoxCollider>();
        wall.Size = new Vector3(2f, 2f, 2f);
        var orb = new SceneObject("Orb").Add<SphereCollider>();
        var far = new Vector3(20f, 0f);
        orb.Transform.Position = far;
        Assert.True(orb.Object.Check(new Vector3(1f, 0f)));
        Assert.False(orb.Object.Check(new Vector3(5f, 0f)));
        Assert.True(new SceneObject("Nothing").Check(far));

        var tail = new SceneObject("Tail").Add<CapsuleCollider>();
        tail.Transform.SetParent(orb.Transform);
        tail.Transform.Position = far + new Vector3(4f, 0f);
        Assert.False(orb.Object.Check(new Vector3(1f, 0f)));
        Assert.True(tail.Check(new Vector3(1f, 0f)));
    }

    [Fact]
    public void Object_can_be_checked_for_obstacles_at_another_position()
    {
        using var game = new SteppedGame();
        var turn = Quaternion.AngleAxis(45f, Vector3.Up);
        var peg = new SceneObject("Peg").Add<BoxCollider>();
        peg.Size = Vector3.One * 0.5f;
        peg.Transform.Position = new Vector3(0f, 0f, 1.4f);

        // Colliders beyond half the distance to the tile's corners are not found, because the search starts with a sphere of this radius.
        Assert.Equal((true, false), (IsOnTile(1f), IsOnTile(1.7f)));

        // If Check is called for a Collider, the given rotation is added to the object's own one; for a BoxCollider it isn't. Both
        // rotations are 45° here, so only the first call tests the plank rotated by 90°.
        var plank = new SceneObject("Plank").Add<BoxCollider>();
        plank.Size = new Vector3(6f, 1f, 1f);
        plank.Transform.SetPlacement(new Vector3(20f, 0f), turn);
        Assert.Equal((true, false), (((Collider)plank).Check(Vector3.Zero, turn), plank.Check(Vector3.Zero, turn)));
        // Without a given rotation, the plank is tested as it lies, so it touches a ball on its axis.
        var ball = new SceneObject("Ball") { Layer = GameLayers.Surface }.Add<SphereCollider>();
        ball.Radius = 0.1f;
        ball.Transform.Position = plank.Transform.Position + turn * new Vector3(1.2f, 0f);
        Assert.True(((Collider)plank).Check(1 << GameLayers.Surface));
        // The centre of a box collider is moved, but not rotated.
        plank.Center = new Vector3(0f, 0f, 1.4f);
        Assert.True(plank.Check(Vector3.Zero, Quaternion.AngleAxis(180f, Vector3.Up)));

        var post = new SceneObject("Post").Add<CapsuleCollider>();
        (post.Height, post.Radius) = (4f, 0.5f);
        post.Transform.Position = new Vector3(30f, 0f);
        Assert.Equal((true, false), (post.Check(new Vector3(0f, 2.2f, 1.4f)), post.Check(new Vector3(0f, 2.4f, 1.4f))));

        // The colliders of child objects rotate around the object.
        var crane = new SceneObject("Crane");
        var back = Quaternion.AngleAxis(-90f, Vector3.Up);
        crane.Transform.Position = new Vector3(30f, 0f);
        post.Transform.SetParent(crane.Transform);
        post.Transform.Position = new Vector3(31.4f, 0f);
        Assert.Equal((false, true), (crane.Check(Vector3.Zero), crane.Check(Vector3.Zero, back)));
        crane.Add<SphereCollider>().IsTrigger = true;
        Assert.Equal((false, true), (crane.Check(Vector3.Zero, back), crane.Check(Vector3.Zero, back, triggers: TriggerRule.Ignore)));

        bool IsOnTile(float offset) =>
            PhysicsReplacement.CheckBox(peg.Transform.Position - new Vector3(offset, 0f, offset), new Vector3(2f, 0.1f, 2f),
                Quaternion.Identity, LayerUtility.LayerToMask(Layers.Default));
    }

    [Fact]
    public void Closest_point_lies_on_the_surface_of_the_collider()
    {
        using var game = new SteppedGame();
        var table = new SceneObject("Table").Add<SphereCollider>();
        table.Radius = 2f;
        var above = table.GetClosePointOnSurface(new Vector3(1f, 5f, 0f), 10, 0.01f)!.Value;
        Assert.Equal((1f, true), (above.x, above.y > 1.7f));
        // The corners of the sphere's bounding box lie outside the sphere, so they must not be returned.
        var corner = table.GetClosePointOnSurface(new Vector3(9f, 0f, 9f), 20, 0.01f)!.Value;
        Assert.Equal(2f, new Vector2(corner.x, corner.z).Length, 0.05f);
        Assert.Equal(corner, new[] { null, table, null }.GetClosePointOnSurface(new Vector3(9f, 0f, 9f), 20, 0.01f));
    }
}
