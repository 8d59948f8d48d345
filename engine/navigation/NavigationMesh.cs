using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Carries a scene's walkable mesh. It is made when the level is built and stored with the scene.</summary>
public sealed class NavigationMesh : Component
{
    [Serialized] private Vector3[] corners = [];
    [Serialized] private int[] indices = [];
    [Serialized] private int[] areas = [];
    private WalkableMesh? walkable;

    /// <summary>The mesh; reading it makes copies.</summary>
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

    /// <summary>The parts of the mesh between which nobody can walk: a number for each triangle.</summary>
    /// <param name="count">How many there are.</param>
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

    /// <summary>The triangle on which somebody stands, or -1.</summary>
    public int TriangleAt(Vector3 place) => Walkable.FindNearest(place, 0.8f, Navigation.AllAreas, out var triangle, out _) ? triangle : -1;

    /// <summary>The same made ready for questions, when the first one comes.</summary>
    internal WalkableMesh Walkable => walkable ??= new WalkableMesh(corners, indices, areas);
}
