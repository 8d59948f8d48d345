using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Contains a scene's navmesh, which is created during the content build and saved with the scene.</summary>
public sealed class NavigationMesh : Component
{
    [Serialized] private Vector3[] corners = [];
    [Serialized] private int[] indices = [];
    [Serialized] private int[] areas = [];
    private WalkableMesh? walkable;

    /// <summary>The navmesh as plain data. Each access returns a copy.</summary>
    public NavigationTriangles Triangles
    {
        get => new([.. corners], [.. indices], [.. areas]);
        set
        {
            corners = [.. value.Corners];
            indices = [.. value.Indices];
            areas = [.. value.Areas];
            walkable = null;
        }
    }

    /// <summary>
    /// Assigns a number to each triangle, so that triangles have the same number if an agent can walk from one to the other.
    /// </summary>
    /// <param name="count">The number of separate parts.</param>
    public int[] FindParts(out int count)
    {
        var parts = new int[Walkable.TriangleCount];
        Array.Fill(parts, -1);
        count = 0;
        var next = new Stack<int>();
        for (var first = 0; first < parts.Length; first++)
        {
            if (parts[first] >= 0) continue;
            parts[first] = count;
            next.Push(first);
            while (next.TryPop(out var triangle))
            {
                for (var edge = triangle * 3; edge < triangle * 3 + 3; edge++)
                {
                    if (Walkable.Across(edge) is not (>= 0 and var other) || parts[other / 3] >= 0) continue;
                    parts[other / 3] = count;
                    next.Push(other / 3);
                }
            }

            count++;
        }

        return parts;
    }

    /// <summary>Returns the triangle at a position or close to it, or -1.</summary>
    public int TriangleAt(Vector3 place) => Walkable.FindNearest(place, 0.8f, Navigation.AllAreas, out var triangle, out _) ? triangle : -1;

    /// <summary>The navmesh optimized for queries, created on first use.</summary>
    internal WalkableMesh Walkable => walkable ??= new WalkableMesh(corners, indices, areas);
}
