using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Matrix4x4 = Engine.Matrix4x4;
using Vector2 = Engine.Vector2;
using Vector3 = Engine.Vector3;

/// <summary>
/// Reduces the mesh of scenery to the triangles that a fixed camera sees, or to those that face upwards. The new texture coordinates are
/// positions in the camera's image, so that this image can be used as the texture.
/// </summary>
public sealed partial class MeshCulling
{
    private const int TRIANGLE = 3;

    private readonly int resolutionX;
    private readonly int resolutionY;

    /// <summary>
    /// Sets the numbers of columns and rows into which the camera's image is divided. Both are rounded up to powers of two.
    /// </summary>
    public MeshCulling(int resolutionX, int resolutionY)
    {
        this.resolutionX = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(resolutionX, 1));
        this.resolutionY = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(resolutionY, 1));
    }

    /// <summary>
    /// Returns the triangles that face upwards. <paramref name="minimumDot"/> is the minimum Y component of their normals.
    /// </summary>
    public Mesh ToSurfaceMesh(Mesh mesh, Matrix4x4 localToWorld, Camera camera, float minimumDot)
    {
        var triangles = Wrap(mesh, localToWorld, camera);
        return Rebuild(mesh, localToWorld, camera, triangles.FindAll(triangle => triangle.GetNormal().y >= minimumDot));
    }

    /// <summary>Returns the parts of a mesh that the camera sees, or all other parts if <c>reversed</c> is true.</summary>
    public Mesh ToCutMesh(Mesh mesh, Matrix4x4 localToWorld, Camera camera, bool reversed)
    {
        var triangles = Wrap(mesh, localToWorld, camera);
        var ahead = camera.Transform.Forward;
        var visible = GetClearTriangles(triangles.FindAll(triangle => triangle.Faces(ahead)));
        return Rebuild(mesh, localToWorld, camera, triangles.FindAll(triangle => visible.Contains(triangle) != reversed));
    }

    /// <summary>Returns the triangles that have an area in the camera's image.</summary>
    private static List<Triangle> Wrap(Mesh mesh, Matrix4x4 localToWorld, Camera camera)
    {
        Vector3[] vertices = mesh.Vertices, normals = mesh.Normals;
        var indices = mesh.Triangles;
        var triangles = new List<Triangle>(indices.Length / TRIANGLE);
        for (var i = 0; i < indices.Length; i += TRIANGLE)
        {
            var triangle = new Triangle(indices.AsSpan(i, TRIANGLE), vertices, normals, localToWorld, camera);
            if (triangle.IsValid) triangles.Add(triangle);
        }

        return triangles;
    }

    private static Mesh Rebuild(Mesh source, Matrix4x4 localToWorld, Camera camera, List<Triangle> triangles)
    {
        var places = new Dictionary<int, int>();
        var kept = new List<int>();
        var indices = new List<int>(triangles.Count * TRIANGLE);
        foreach (var triangle in triangles)
        {
            foreach (var vertex in (ReadOnlySpan<int>)[triangle.vertexA, triangle.vertexB, triangle.vertexC])
            {
                if (places.TryAdd(vertex, kept.Count)) kept.Add(vertex);
                indices.Add(places[vertex]);
            }
        }

        var vertices = source.Vertices;
        var result = new Mesh { Name = source.Name };
        result.SetVertices(Choose(vertices, kept));
        if (source.Normals.Length > 0) result.SetNormals(Choose(source.Normals, kept));
        if (source.Tangents.Length > 0) result.Tangents = Choose(source.Tangents, kept);
        if (source.Colors.Length > 0) result.SetColors(Choose(source.Colors, kept));
        var seen = new Vector2[kept.Count];
        for (var i = 0; i < seen.Length; i++) seen[i] = camera.WorldToViewport(localToWorld.MultiplyPoint(vertices[kept[i]]));
        result.SetUvs(seen);
        result.SetTriangles(indices.ToArray());
        result.RecalculateBounds();
        return result;
    }

    private static T[] Choose<T>(T[] values, List<int> kept)
    {
        var chosen = new T[kept.Count];
        for (var i = 0; i < chosen.Length; i++) chosen[i] = values[kept[i]];
        return chosen;
    }
}
