using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SimplifiedMeshTests
{
    [Fact]
    public void Simplified_mesh_looks_almost_the_same_as_the_detailed_mesh()
    {
        var fine = Fold(isFlat: false);
        var joined = Fold(isFlat: true);
        Assert.InRange(joined.Triangles.Length, 1, fine.Triangles.Length / 3);

        // The light painted onto the simplified mesh must be nearly the same as at each vertex of the finer mesh.
        for (var i = 0; i < fine.VertexCount; i++)
        {
            var (at, facing) = (fine.Vertices[i], fine.Normals[i]);
            Assert.InRange(Math.Abs(Shade(joined, at, facing) - fine.Colors[i].r), 0f, 6f);
        }

        // A vertex in the middle of a neighbour's edge would leave a visible gap.
        var corners = joined.Vertices.Distinct().ToArray();
        foreach (var (a, b) in Edges(joined))
            foreach (var corner in corners)
                Assert.False(corner != a && corner != b && LiesBetween(a, b, corner), $"{corner} lies on the edge from {a} to {b}.");
    }

    /// <summary>Creates the mesh of a low box. A lamp above the box lights only one of its corners.</summary>
    private static Mesh Fold(bool isFlat) =>
        new Card { Fineness = 0.5f }.Paint(Color.White).Box(new Vector3(-8f, -1f, -4f), new Vector3(8f, 0f, 4f)).Fold("Box",
            static (place, _, color) => color * (0.4f + 0.6f * Math.Clamp(1f - (place - new Vector3(7f, 0f, 3f)).Length / 3f, 0f, 1f)),
            isFlat);

    private static float Shade(Mesh mesh, Vector3 at, Vector3 facing)
    {
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var (a, b, c) = (mesh.Triangles[i], mesh.Triangles[i + 1], mesh.Triangles[i + 2]);
            if (mesh.Normals[a] != facing) continue;
            Vector3 ab = mesh.Vertices[b] - mesh.Vertices[a], ac = mesh.Vertices[c] - mesh.Vertices[a], ap = at - mesh.Vertices[a];
            var whole = Vector3.Cross(ab, ac);
            float toC = Vector3.Dot(Vector3.Cross(ab, ap), whole) / whole.SqrLength,
                toB = Vector3.Dot(Vector3.Cross(ap, ac), whole) / whole.SqrLength;
            if (toB < -1e-3f || toC < -1e-3f || toB + toC > 1.001f || Math.Abs(Vector3.Dot(ap, facing)) > 1e-3f) continue;
            return mesh.Colors[a].r * (1f - toB - toC) + mesh.Colors[b].r * toB + mesh.Colors[c].r * toC;
        }

        return float.NaN;
    }

    private static IEnumerable<(Vector3 From, Vector3 To)> Edges(Mesh mesh)
    {
        for (var i = 0; i < mesh.Triangles.Length; i++)
            yield return (mesh.Vertices[mesh.Triangles[i]], mesh.Vertices[mesh.Triangles[i / 3 * 3 + (i + 1) % 3]]);
    }

    private static bool LiesBetween(Vector3 a, Vector3 b, Vector3 corner)
    {
        var share = Vector3.Dot(corner - a, b - a) / (b - a).SqrLength;
        return share is > 0f and < 1f && (a + (b - a) * share - corner).SqrLength < 1e-8f;
    }
}
