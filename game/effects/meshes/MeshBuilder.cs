using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;

/// <summary>Gathers corners and triangles, and makes a mesh of them.</summary>
public sealed class MeshBuilder
{
    private readonly List<int> indices = [];

    public List<Vector3> Vertices { get; } = [];

    /// <summary>One for each corner, or they are left out.</summary>
    public List<Vector3> Normals { get; } = [];

    /// <summary>One for each corner, or they are left out.</summary>
    public List<Vector2> UVs { get; } = [];

    public void AddTriangle(int a, int b, int c) => indices.AddRange([a, b, c]);

    /// <summary>Begins anew and keeps the memory.</summary>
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

    /// <summary>Puts the shape into a mesh that is there already.</summary>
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
