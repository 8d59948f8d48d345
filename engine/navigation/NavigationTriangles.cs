using System;

namespace Engine;

/// <summary>The walkable mesh as plain data: corners shared bit for bit, three indices and one area number a triangle.</summary>
public sealed class NavigationTriangles(Vector3[] corners, int[] indices, int[] areas)
{
    public static NavigationTriangles Empty { get; } = new(Array.Empty<Vector3>(), Array.Empty<int>(), Array.Empty<int>());

    public Vector3[] Corners { get; } = corners;
    public int[] Indices { get; } = indices;
    public int[] Areas { get; } = areas;
}
