/*
 * Checks that physics components survive being copied from a template and that navigation data
 * survives being written to JSON and read back. Both tests set values that differ from one
 * another, so a lost or swapped field shows up in a comparison.
 */
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class PhysicsStorageTests
{
    [Fact]
    public void Copied_object_keeps_all_its_physics_settings()
    {
        using var game = new SteppedGame();
        var template = Templates.Make(() =>
        {
            var box = Props.Box(new Vector3(5f, 0f, 0f), new Vector3(1f, 2f, 3f)).WithBody().AsTrigger();
            box.Center = Vector3.Up;
            box.Body!.Constraints = BodyConstraints.FreezePositionX;
            var hand = Props.Make<CapsuleCollider>(default, "Hand");
            (hand.Radius, hand.Height, hand.Direction) = (0.25f, 2f, 2);
            hand.Transform.SetParent(box.Transform);
            return box;
        });
        template.Transform.LocalScale = Vector3.One * 2f;
        // The centre offset is scaled with the object: (0, 1, 0) becomes (0, 2, 0) on top of the
        // position.
        Assert.Equal(new Vector3(5f, 2f, 0f), template.Bounds.center);
        Assert.Equal(new Vector3(2f, 4f, 6f), template.Bounds.Size);
        // A template has bounds but is not in the physics world. Triggers must be reported here,
        // or the box, being a trigger, would be missed in any case.
        Assert.False(Physics.CheckSphere(new Vector3(5f, 2f, 0f), 0.1f, triggers: TriggerRule.Report));

        var copy = template.Copy();
        Assert.True(Physics.CheckSphere(new Vector3(5f, 2f, 0f), 0.1f, triggers: TriggerRule.Report));
        Assert.True(copy.IsTrigger && copy.Body!.Constraints == BodyConstraints.FreezePositionX && copy.Body.IsKinematic);
        var copiedHand = copy.GetInChildren<CapsuleCollider>()!;
        // The hand has no body of its own and must belong to the copied one, not to the
        // template's.
        Assert.Same(copy.Body, copiedHand.Body);
        // Direction 2 lays the capsule along z, where its height of 2 is doubled by the parent's
        // scale.
        Assert.Equal(4f, copiedHand.Bounds.Size.z, 0.001f);
    }

    [Fact]
    public void Stored_navmesh_is_restored_exactly()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        var mesh = SceneObject.FindFirst<NavigationMesh>()!;
        var stored = FieldJson.Write(mesh);
        var expected = mesh.Triangles;
        // Emptying the mesh first ensures that the data compared below can only come from the
        // stored text.
        mesh.Triangles = NavigationTriangles.Empty;
        FieldJson.Fill(stored, mesh);
        var read = mesh.Triangles;
        Assert.True(read.Corners.SequenceEqual(expected.Corners) && read.Indices.SequenceEqual(expected.Indices)
            && read.Areas.SequenceEqual(expected.Areas));
    }
}
