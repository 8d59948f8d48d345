/*
 * Checks ray casts, sphere casts and overlap checks against colliders made of triangles. Each test
 * creates a SteppedGame, builds its meshes through Props and then queries Physics directly,
 * without running a frame. Expected hits come from the mesh's own vertices or from simple
 * distances.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class MeshColliderTests
{
    /// <summary>
    /// Aims at points on triangle edges, where rounding could let a ray slip through. The large
    /// offset and the heading of 37 give uneven coordinates, which makes such rounding more likely.
    /// </summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(37f)]
    public void Ray_does_not_pass_between_two_adjacent_triangles_of_a_mesh(float heading)
    {
        using var game = new SteppedGame();
        var random = new Random(7);
        var ground = Props.Ground(30, 30, (x, z) => MathF.Sin(x * 1.7f) + MathF.Cos(z * 2.3f));
        ground.Transform.Position = new Vector3(200.3f, 5.1f, -310.7f);
        ground.Transform.Rotation = Quaternion.Euler(0f, heading, 0f);
        var vertices = ground.Mesh!.Vertices;
        var triangles = ground.Mesh.Triangles;
        for (var i = 0; i < 10_000; i++)
        {
            var first = random.Next(triangles.Length / 3) * 3;
            var corner = random.Next(3);
            // Every fourth ray gets 0 and so aims exactly at a vertex. The others aim along the
            // edge to the next corner, where corner 2 wraps round to corner 0.
            var along = i % 4 == 0 ? 0f : random.NextSingle();
            var point = ground.Transform.TransformPoint(Vector3.Lerp(vertices[triangles[first + corner]],
                vertices[triangles[first + (corner + 1) % 3]], along));
            Assert.True(Physics.RayCast(point + Vector3.Up * 3f, Vector3.Down, out var hit), $"ray {i}");
            Assert.True(Props.Near(hit.Point, point), $"ray {i} hit {hit.Point} in place of {point}");
            Assert.True(hit.Normal.y > 0f);
        }

        // The ground begins at local x = 0, so a ray 0.01 outside that border must miss.
        Assert.False(Physics.RayCast(ground.Transform.TransformPoint(new Vector3(-0.01f, 5f, 3f)), Vector3.Down, out _));
    }

    [Fact]
    public void Ray_hits_a_mesh_only_from_its_front_side()
    {
        using var game = new SteppedGame();
        var roof = Props.Ground(4, 4, (_, _) => 0f);
        Vector3 above = new(2f, 3f, 2f), below = new(2f, -3f, 2f);
        Assert.True(Physics.RayCast(above, Vector3.Down, out _) && Physics.SphereCast(above, 0.5f, Vector3.Down, out var hit)
            && Props.Near(hit.Distance, 2.5f) && Props.Near(hit.Normal, Vector3.Up));
        Assert.False(Physics.RayCast(below, Vector3.Up, out _) || Physics.SphereCast(below, 0.5f, Vector3.Up, out _));
        // The centres lie 0.4 above and 0.4 below the surface, within the radius of 0.5, so an
        // overlap counts from both sides, unlike a cast.
        Assert.True(Physics.CheckSphere(new Vector3(2f, 0.4f, 2f), 0.5f) && Physics.CheckSphere(new Vector3(2f, -0.4f, 2f), 0.5f));

        // A mirrored mesh must still have its upper side on top.
        roof.Transform.LocalScale = new Vector3(-1f, 1f, 1f);
        Assert.True(Physics.RayCast(new Vector3(-2f, 3f, 2f), Vector3.Down, out hit) && Props.Near(hit.Normal, Vector3.Up));
        Assert.True(Physics.SphereCast(new Vector3(-2f, 3f, 2f), 0.5f, Vector3.Down, out hit) && Props.Near(hit.Normal, Vector3.Up));
    }

    [Fact]
    public void Sphere_cast_that_starts_in_a_wall_still_finds_the_floor()
    {
        using var game = new SteppedGame();
        // A floor, and a wall at x = 0 that faces the hero.
        Props.Surface(
            [new(0f, 0f, 0f), new(0f, 0f, 9f), new(9f, 0f, 0f), new(9f, 0f, 9f), new(0f, 5f, 0f), new(0f, 5f, 9f)],
            [0, 1, 2, 2, 1, 3, 0, 4, 1, 1, 4, 5]);
        Assert.True(Physics.RayCast(new Vector3(3f, 2f, 4f), Vector3.Left, out var wall) && Props.Near(wall.Distance, 3f));
        // The sphere reaches 0.02 into the wall, because 0.28 is less than its radius of 0.3. The
        // cast must pass over that contact and meet the floor after 0.5 - 0.3 = 0.2.
        Assert.True(Physics.SphereCast(new Vector3(0.28f, 0.5f, 4f), 0.3f, Vector3.Down, out var hit));
        Assert.True(Props.Near(hit.Distance, 0.2f), $"{hit.Distance}");
        Assert.True(Props.Near(hit.Normal, Vector3.Up));

        // Unlike SphereCast, SphereCastAll must also report the wall in which the sphere starts.
        var hits = new RayHit[2];
        // Floor and wall are one collider, so the result is a single hit although the buffer has
        // room for two.
        Assert.Equal(1, Physics.SphereCastAll(new Vector3(0.28f, 0.5f, 4f), 0.3f, Vector3.Down, hits));
        Assert.Equal(0f, hits[0].Distance);
    }

    [Fact]
    public void Invalid_mesh_is_ignored_by_physics()
    {
        using var game = new SteppedGame();
        var broken = Props.Surface([new(0f, 0f, 0f), new(0f, 0f, 9f)], [0, 1, 2], "Broken");
        var flat = Props.Ground(4, 4, (_, _) => 0f);
        flat.Transform.LocalScale = new Vector3(1f, 1f, 0f);
        Props.Make<MeshCollider>(default, "Missing");
        // Neither the bad index 2, the mesh flattened by a z scale of 0 nor the collider without a
        // mesh may be hit.
        Assert.False(Physics.RayCast(new Vector3(2f, 3f, 0f), Vector3.Down, out _) || Physics.CheckSphere(default, 5f));
        // Only the mesh with the bad index is reported; the other two cases stay silent.
        Assert.Same(broken.Mesh, Assert.Single(game.Log).Context);

        // When the vertices of a mesh have changed, assigning the same mesh again must update the collider.
        flat.Transform.LocalScale = Vector3.One;
        flat.Mesh!.SetVertices([.. Array.ConvertAll(flat.Mesh.Vertices, corner => corner + Vector3.Up)]);
        flat.Mesh = flat.Mesh;
        // The raised surface lies at y = 1, so the ray from y = 3 travels 2.
        Assert.True(Physics.RayCast(new Vector3(2f, 3f, 2f), Vector3.Down, out var hit) && Props.Near(hit.Distance, 2f));
    }
}
