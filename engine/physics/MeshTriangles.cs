/*
 * Copies the corners of a mesh's triangles and puts a box around each into a tree, so that
 * searches needn't test the whole mesh. Colliders get the instance through Of, which builds a new
 * one when the mesh's version has changed. Visit passes the numbers of candidate triangles to a
 * visitor, which reads the corners with GetCorners and does the exact test itself.
 */
using System.Linq;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Finds a mesh's triangles by position, in the mesh's own space. Shared by all colliders with this mesh.</summary>
internal sealed class MeshTriangles
{
    /// <summary>
    /// Margin around each triangle's box. Without it, rounding errors could miss the flat box of an axis-aligned triangle.
    /// </summary>
    private const float Margin = 1e-4f;

    /// <summary>
    /// The keys are weak, so an entry doesn't keep its mesh in memory.
    /// </summary>
    private static readonly ConditionalWeakTable<Mesh, MeshTriangles> Known = [];

    private readonly int version;
    private readonly Vector3[] corners;
    private readonly BoxTree tree = new();

    private MeshTriangles(Mesh mesh)
    {
        version = mesh.Version;
        var vertices = mesh.Vertices;
        var indices = mesh.Triangles;
        if (indices.Length > 0 && (indices.Min() < 0 || indices.Max() >= vertices.Length))
        {
            EngineLog.Error("The mesh has triangles with invalid vertex indices. Colliders that use this mesh have no effect.", mesh);
            indices = [];
        }

        // Integer division drops an incomplete last triangle: 8 indices give 6 corners.
        corners = new Vector3[indices.Length / 3 * 3];
        for (var i = 0; i < corners.Length; i++) corners[i] = vertices[indices[i]];

        var margin = new Vector3(Margin, Margin, Margin);
        // These stay infinite if the loop skips all triangles, which is how IsEmpty is determined.
        Vector3 lowest = Vector3.PositiveInfinity, highest = -Vector3.PositiveInfinity;
        for (var i = 0; i < Count; i++)
        {
            GetCorners(i, out var a, out var b, out var c);
            // A triangle without an area has no front and can't be hit.
            if (Vector3.Cross(b - a, c - a).SqrLength is 0f or float.NaN) continue;
            Vector3 min = Vector3.Min(a, Vector3.Min(b, c)), max = Vector3.Max(a, Vector3.Max(b, c));
            // Skipped triangles still count, so the item number leads GetCorners to the right
            // corners.
            tree.Add(min - margin, max + margin, i);
            lowest = Vector3.Min(lowest, min);
            highest = Vector3.Max(highest, max);
        }

        IsEmpty = !lowest.IsFinite;
        if (!IsEmpty) Bounds = Bounds.FromCorners(lowest, highest);
    }

    public int Count => corners.Length / 3;
    public Bounds Bounds { get; }
    public bool IsEmpty { get; }

    public static MeshTriangles Of(Mesh mesh)
    {
        // A collider that already holds an outdated instance can go on using it, since its corners
        // are a copy.
        if (Known.TryGetValue(mesh, out var triangles) && triangles.version == mesh.Version) return triangles;
        triangles = new MeshTriangles(mesh);
        Known.AddOrUpdate(mesh, triangles);
        return triangles;
    }

    public void GetCorners(int triangle, out Vector3 a, out Vector3 b, out Vector3 c)
    {
        a = corners[triangle * 3];
        b = corners[triangle * 3 + 1];
        c = corners[triangle * 3 + 2];
    }

    public void Visit<T>(Vector3 from, Vector3 extents, Vector3 direction, float limit, ref T visitor)
        where T : struct, IBoxVisitor, allows ref struct =>
        tree.Visit(from, extents, direction, limit, ref visitor);
}
