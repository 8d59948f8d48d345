using System;

namespace Engine;

/// <summary>
/// A navmesh as plain data: corners that adjacent triangles share exactly, and three corner indices and an area number for each triangle.
/// </summary>
public sealed class NavigationTriangles(Vector3[] corners, int[] indices, int[] areas)
{
    public static NavigationTriangles Empty { get; } = new(Array.Empty<Vector3>(), Array.Empty<int>(), Array.Empty<int>());

    public Vector3[] Corners { get; } = corners;
    public int[] Indices { get; } = indices;
    public int[] Areas { get; } = areas;
}
