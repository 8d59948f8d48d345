using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Sorts the triangles of a level's large meshes by position, so that each section of a mesh covers only a small area
/// (<see cref="MeshSections"/>). Transparent meshes keep their order, because a change would be visible.
/// </summary>
internal static class SortedTriangles
{
    public static void Sort(IReadOnlyList<SceneObject> roots)
    {
        var meshes = new Dictionary<Mesh, bool>();
        foreach (var root in roots) Collect(root, meshes);
        foreach (var (mesh, isSolid) in meshes)
            if (isSolid) Sort(mesh);
    }

    /// <summary>Sorts the triangles of each submesh by repeatedly splitting them in half along the longest axis.</summary>
    public static void Sort(Mesh mesh)
    {
        var triangles = new Triangle[mesh.Triangles.Length / 3];
        for (var i = 0; i < triangles.Length; i++)
        {
            var corners = mesh.Triangles.AsSpan(i * 3, 3);
            var (a, b, c) = (corners[0], corners[1], corners[2]);
            triangles[i] = new Triangle(a, b, c, mesh.Vertices[a] + mesh.Vertices[b] + mesh.Vertices[c]);
        }

        foreach (var part in mesh.SubMeshes) Split(triangles.AsSpan(part.start / 3, part.count / 3));
        var sorted = new int[triangles.Length * 3];
        for (var i = 0; i < triangles.Length; i++)
            (sorted[i * 3], sorted[i * 3 + 1], sorted[i * 3 + 2]) = (triangles[i].A, triangles[i].B, triangles[i].C);
        mesh.SetTriangles(sorted, [.. mesh.SubMeshes]);
    }

    private static void Split(Span<Triangle> triangles)
    {
        if (triangles.Length <= MeshSections.Size) return;
        Vector3 low = triangles[0].Middle, high = low;
        foreach (ref readonly var triangle in triangles)
            (low, high) = (Vector3.Min(low, triangle.Middle), Vector3.Max(high, triangle.Middle));
        var size = high - low;
        var axis = size.x >= size.y && size.x >= size.z ? 0 : size.z >= size.y ? 2 : 1;
        triangles.Sort((a, b) => a.Middle[axis].CompareTo(b.Middle[axis]));
        // Half the number of triangles, rounded up to a multiple of the section size, so that the first half consists of complete sections.
        var half = (triangles.Length / 2 + MeshSections.Size - 1) / MeshSections.Size * MeshSections.Size;
        Split(triangles[..half]);
        Split(triangles[half..]);
    }

    private static void Collect(SceneObject at, Dictionary<Mesh, bool> meshes)
    {
        if (at.Get<MeshRenderer>() is { } renderer && at.Get<MeshFilter>()?.SharedMesh is { } mesh && MeshSections.Suit(mesh))
        {
            var isSolid = Array.TrueForAll(renderer.SharedMaterials, static material =>
                material is { RenderQueue: < RenderQueue.FirstTransparent });
            meshes[mesh] = isSolid && meshes.GetValueOrDefault(mesh, true);
        }

        foreach (var child in at.Transform.ChildList) Collect(child.Object, meshes);
    }

    private readonly record struct Triangle(int A, int B, int C, Vector3 Middle);
}
