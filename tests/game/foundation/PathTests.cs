/*
 * Checks the geometry behind movement: the outline and queries of the navmesh, the arc of a jump
 * and the motion along a Bézier path. The navmesh test builds rooms with Floor, publishes their
 * triangles through a NavigationMesh component and then queries the static managers, so the
 * component must exist before the first query. The outline builder and the jump are also tested
 * directly, without a game. Expected values follow from the simple measurements of the test
 * scenes.
 */
using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class PathTests
{
    [Fact]
    public void Navmesh_outline_contains_no_edges_between_connected_rooms()
    {
        using var game = new SteppedGame();
        // Without clearance, the walkable area reaches up to the walls, so the outline has exactly
        // the lengths of the rooms.
        var rooms = new NavigationMeshBuilder { Clearance = 0f };
        Floor(rooms, "Hall", 0f, 0f, 10f, 10f);
        Floor(rooms, "Kitchen", 10f, 2f, 14f, 6f);
        Floor(rooms, "Corridor", 4f, 10f, 6f, 20f);
        rooms.Block("Pillar", -1f, 1f, new(4f, 4f), new(4f, 6f), new(6f, 6f), new(6f, 4f));
        new SceneObject("Walkable").Add<NavigationMesh>().Triangles = rooms.Build();

        // The expected length of the outline: 40 m around the hall, 8 m around its pillar, 16 m around the kitchen and 24 m around the
        // corridor, minus the open doorways, which would otherwise count on both sides.
        var length = 0f;
        for (var i = 0; i < NavMeshManager.VertexCount; i++)
        {
            var vertex = NavMeshManager.GetVertex(i);
            // The outline consists of closed loops, so each vertex has one neighbor on either
            // side.
            Assert.Equal(2, vertex.Count);
            // Each edge is met once from both of its ends, hence the division by 2.
            length += vertex.Sum(neighbor => Vector3.Distance(vertex.Position, neighbor.Position)) / 2f;
        }

        // This gives 76 m: 88 m of walls minus both sides of the 4 m wide kitchen door and the 2 m
        // wide corridor door.
        Assert.Equal(40f + 8f + 16f + 24f - 2 * (4f + 2f), length, 0.01f);

        var corner = NavMeshManager.FindNearestVertex(new Vector3(14.5f, 0f, 6.5f), 1f, 1f)!;
        Assert.Equal((14f, 6f), (MathF.Round(corner.Position.x, 2), MathF.Round(corner.Position.z, 2)));
        // From this corner of the kitchen, the outline runs to the left and to the back. The given
        // direction is closest to the left edge, and the result is the edge's own direction. A
        // direction that points away from both edges finds none.
        Assert.True(corner.GetClosestNeighborDirection(new Vector3(-1f, 0f, 0.3f), out var along));
        Assert.Equal(Vector3.Left, along);
        Assert.False(corner.GetClosestNeighborDirection(new Vector3(1f, 0f, 1f), out _));
        // The point is exactly above the corner, but 2 m higher, which exceeds the limit of 1.
        Assert.Null(NavMeshManager.FindNearestVertex(new Vector3(14f, 2f, 6f), 1f, 1f));

        Assert.True(NavMeshManager.GetGroundedPosition(new Vector3(1f, -0.1f, 1f), out var ground) && MathF.Abs(ground.y - 0.08f) < 0.001f);
        // This point is above the pillar, where the navmesh has a hole.
        Assert.False(NavMeshManager.IsGroundBeneath(new Vector3(5f, 1f, 5f)));
        // Only the navmesh's own queries may find its collider. An ordinary ray must not hit it.
        Assert.False(Physics.RayCast(new Ray(new Vector3(1f, 1f, 1f), Vector3.Down), out _));
        // The point is 3 m outside the kitchen and is moved to its wall at x = 14. If the navmesh
        // is too far away, the result is the zero vector.
        Assert.Equal(14f, NavMeshUtility.GetClosestPosition(Navigation.AllAreas, new Vector3(17f, 0f, 4f)).x, 0.01f);
        Assert.Equal(Vector3.Zero, NavMeshUtility.GetClosestPosition(Navigation.AllAreas, new Vector3(500f, 0f, 0f)));
        // Both points are in the hall, and a way leads around the pillar, but the straight line
        // between them crosses it.
        Assert.False(NavMeshUtility.CanReach(new Vector3(5f, 0f, 1f), new Vector3(5f, 0f, 9f), Navigation.AllAreas));
    }

    [Fact]
    public void Adjacent_navmesh_triangles_with_separate_vertices_are_connected()
    {
        // Two triangles form a square of 1 m, and the ends of their common diagonal are listed
        // twice. Vertices at the same position must be merged, or the diagonal would count as a
        // border; its length of 1.41 would also fail the check below.
        Vector3[] corners = [new(0f, 0f, 0f), new(0f, 0f, 1f), new(1f, 0f, 0f), new(1f, 0f, 0f), new(0f, 0f, 1f), new(1f, 0f, 1f)];
        var border = BorderGraph.Build(new NavigationTriangles(corners, [0, 1, 2, 3, 4, 5], [0, 0]));
        Assert.Equal([2, 2, 2, 2], border.Select(vertex => vertex.Count));
        Assert.All(border, vertex =>
            Assert.All(vertex, neighbor => Assert.Equal(1f, Vector3.Distance(vertex.Position, neighbor.Position))));
        Assert.Empty(BorderGraph.Build(NavigationTriangles.Empty));
    }

    /// <summary>
    /// In the second row, the hero rises 2 m and falls 1 m. The times are in the ratio √2 : 1, so
    /// the peak is at √2 / (√2 + 1) ≈ 0.586. In the third row, the destination is above the
    /// requested height and must still be reached.
    /// </summary>
    [Theory]
    [InlineData(4f, 0f, 2f, 0.5f, 2f)]
    [InlineData(2f, 1f, 2f, 0.586f, 2f)]
    [InlineData(2f, 5f, 2f, 1f, 5f)]
    [InlineData(0f, -3f, 0f, 1f, -3f)]
    public void Jump_reaches_the_requested_height_and_destination(float x, float y, float height, float t, float expected)
    {
        var landed = 0;
        var jump = new Jump(Vector3.Zero, new Vector3(x, y), height, 1f, () => landed++);
        Assert.Equal(expected, jump.JumpLerp(t).y, 0.01f);
        // Times outside 0 to 1 are clamped to the start and the destination.
        Assert.Equal((Vector3.Zero, new Vector3(x, y)), (jump.JumpLerp(-1f), jump.JumpLerp(2f)));
        // The hero must stay upright during the jump.
        Assert.Equal(0f, (jump.playerRotation * Vector3.Forward).y, 0.0001f);
        jump.InvokeCallback();
        // The landing may be announced only once, even if the callback is invoked again.
        jump.InvokeCallback();
        Assert.Equal(1, landed);
    }

    [Fact]
    public void Movement_along_a_path_is_steady_despite_unevenly_spaced_points()
    {
        using var game = new SteppedGame();
        var line = game.Build(() =>
        {
            var path = new SceneObject("Path").Add<BezierLine>();
            foreach (var (name, x) in ((string, float)[])[("1", 0f), ("2", 1f), ("10", 9f)])
            {
                var point = new SceneObject(name).Add<BezierPoint>();
                point.Transform.SetParent(path.Transform);
                point.Transform.Position = new Vector3(x, 0f);
                point.LocalControlPoint1 = new Vector3(-0.2f, 0f);
            }

            return path;
        });
        // The points are sorted by name, so "10" comes before "2".
        Assert.Equal([0f, 9f, 1f], line.BezierPoints.Select(point => point.Position.x));
        line.Bake();
        // The path goes from 0 to 9 and back to 1, which is 9 + 8 = 17 m. Half of it is at 8.5,
        // still on the way out; at 0.8, after 13.6 m, the path already leads back to the left.
        Assert.Equal(17f, line.BakedDistance, 0.1f);
        Assert.Equal(8.5f, line.GetDistanceNormalizedPosition(0.5f).x, 0.1f);
        Assert.Equal((Vector3.Right, Vector3.Left), (line.GetDistanceNormalizedDirection(0f), line.GetDistanceNormalizedDirection(0.8f)));
        Vector3 elsewhere = new(-5f, 0f);
        Assert.Equal((-5f, -5f), (line.GetPosition(0f, start: elsewhere).x, line.GetPosition(1f, end: elsewhere).x));
        // Unlike the distance-normalized methods, GetPosition gives both segments the same share
        // of the time, so just before 0.5 it is at the second point.
        Assert.Equal(9f, line.GetPosition(0.4999f, end: elsewhere).x, 0.1f);
        // Two points per metre on 17 m make 34.
        Assert.Equal(34, line.GetLinePointsAsArray(2f).Length);
        Assert.Equal(Vector3.Zero, new SceneObject("Empty").Add<BezierLine>().GetDistanceNormalizedPosition(0.5f));
    }

    /// <summary>
    /// Lists the corners clockwise as seen from above, beginning at the back left, in the same
    /// order as those of the pillar.
    /// </summary>
    private static void Floor(NavigationMeshBuilder builder, string name, float left, float back, float right, float front) =>
        builder.Walk(name, 0, new(left, 0f, back), new(left, 0f, front), new(right, 0f, front), new(right, 0f, back));
}
