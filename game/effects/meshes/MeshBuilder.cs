using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;

/// <summary>Collects vertices and triangles for a mesh.</summary>
public sealed class MeshBuilder
{
    private readonly List<int> indices = [];

    public List<Vector3> Vertices { get; } = [];

    /// <summary>One normal per vertex. Not used if their number differs from that of the vertices.</summary>
    public List<Vector3> Normals { get; } = [];

    /// <summary>One texture coordinate per vertex. Not used if their number differs from that of the vertices.</summary>
    public List<Vector2> UVs { get; } = [];

    public void AddTriangle(int a, int b, int c) => indices.AddRange([a, b, c]);

    /// <summary>Removes all data, but keeps the allocated memory.</summary>
    public void Clear()
    {
        Vertices.Clear();
        Normals.Clear();
        UVs.Clear();
        indices.Clear();
    }

    public Mesh CreateMesh()
    {
        var mesh = new Mesh();
        FillMesh(mesh);
        return mesh;
    }

    public void FillMesh(Mesh mesh)
    {
        mesh.Clear();
        mesh.SetVertices(CollectionsMarshal.AsSpan(Vertices));
        if (Normals.Count == Vertices.Count) mesh.SetNormals(CollectionsMarshal.AsSpan(Normals));
        if (UVs.Count == Vertices.Count) mesh.SetUvs(CollectionsMarshal.AsSpan(UVs));
        mesh.SetTriangles(CollectionsMarshal.AsSpan(indices));
        mesh.RecalculateBounds();
    }
}
