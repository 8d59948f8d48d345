/*
 * Checks that a small view of a floor of 20,000 triangles sends few of them to be drawn.
 * SortedTriangles.Sort first reorders the scattered mesh, then MeshSections.Find returns ranges of
 * its indices for the view, and the test compares them with the visibility of each triangle. Floor
 * returns equal meshes at each call, so a fresh one can serve as the expected value.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class LargeMeshTests
{
    [Fact]
    public void Only_the_visible_part_of_a_large_mesh_is_rendered()
    {
        using var game = new SteppedGame();
        var (floor, glass) = game.Build(static () =>
            (Stage.Box(Vector3.Zero, Vector3.One, Color.White, Floor()), Stage.Box(Vector3.Zero, Vector3.One, Color.White, Floor())));
        glass.SharedMaterial = new Material("Level/SeeThrough");
        SortedTriangles.Sort([floor.Object, glass.Object]);
        // The see-through object must come out of the sort with its triangles in their old order.
        Assert.Equal(Floor().Triangles, glass.Get<MeshFilter>()!.SharedMesh!.Triangles);

        var mesh = floor.Get<MeshFilter>()!.SharedMesh!;
        // Moving the mesh by (-90, -40) puts its point (90, 40) at the centre of the view.
        var view = new Frustum(Projections.Orthographic(3f, 1f, -10f, 10f)
            * Matrix4x4.Placement(new Vector3(-90f, -40f, 0f), Quaternion.Identity, Vector3.One));
        Span<(int Start, int Count)> found = stackalloc (int, int)[8];
        var number = MeshSections.Of(mesh)!.Find(in view, 0, mesh.Triangles.Length, found);
        var sent = new bool[mesh.Triangles.Length / 3];
        // The ranges count indices, three to a triangle, hence the divisions by 3.
        foreach (var (start, count) in found[..number]) sent.AsSpan(start / 3, count / 3).Fill(true);
        // The lower limit catches an empty answer; the upper one is 2,000 triangles.
        Assert.InRange(sent.AsSpan().Count(true), 1, sent.Length / 10);
        for (var i = 0; i < sent.Length; i++)
        {
            Vector3 a = mesh.Vertices[mesh.Triangles[i * 3]], b = mesh.Vertices[mesh.Triangles[i * 3 + 1]];
            Assert.True(sent[i] || !view.Sees(Bounds.FromCorners(Vector3.Min(a, b), Vector3.Max(a, b))),
                $"The visible triangle at {a} isn't rendered.");
        }
    }

    /// <summary>Creates a floor of 100 × 100 squares whose triangles are in a scattered order.</summary>
    private static Mesh Floor()
    {
        const int side = 100;
        var corners = new Vector3[side * side * 4];
        var triangles = new int[side * side * 6];
        for (var i = 0; i < side * side; i++)
        {
            // 7919 shares no factor with 10,000, so each square is made exactly once: i = 1 gives
            // column 19 of row 79.
            var at = i * 7919 % (side * side);
            for (var corner = 0; corner < 4; corner++)
                corners[i * 4 + corner] = new Vector3(at % side + corner % 2, at / side + corner / 2);
            foreach (var (place, corner) in new[] { 0, 2, 1, 1, 2, 3 }.Index()) triangles[i * 6 + place] = i * 4 + corner;
        }

        var floor = new Mesh("Floor") { Vertices = corners };
        floor.SetTriangles(triangles);
        return floor;
    }
}
