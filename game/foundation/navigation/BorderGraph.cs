using System;
using System.Buffers;
using System.Collections.Generic;
using Engine;

/// <summary>Finds the outline of a navmesh: the edges of only one triangle, regardless of their direction.</summary>
internal static class BorderGraph
{
    /// <summary>Returns the vertices of the navmesh's outline, in the order in which they occur in the triangles.</summary>
    public static NavMeshVertex[] Build(NavigationTriangles mesh)
    {
        var vertices = new List<NavMeshVertex>();
        var neighbors = new Dictionary<int, List<NavMeshVertex>>();
        var found = new Dictionary<int, NavMeshVertex>();
        foreach (var (from, to) in CloseSeams(mesh.Corners, SingleEdges(mesh)))
        {
            NavMeshVertex start = At(from), end = At(to);
            neighbors[from].Add(end);
            neighbors[to].Add(start);
        }

        foreach (var (corner, vertex) in found) vertex.SetNeighbors([.. neighbors[corner]]);
        return [.. vertices];

        NavMeshVertex At(int corner)
        {
            if (found.TryGetValue(corner, out var known)) return known;
            vertices.Add(known = new NavMeshVertex(mesh.Corners[corner]));
            found.Add(corner, known);
            neighbors.Add(corner, new List<NavMeshVertex>(2));
            return known;
        }
    }

    /// <summary>
    /// Returns the edges that only one triangle uses. The edges of each vertex form a linked list, because searching a few entries is
    /// faster than a hash table.
    /// </summary>
    private static List<(int From, int To)> SingleEdges(NavigationTriangles mesh)
    {
        var corners = mesh.Indices;
        // Links store the index of an edge plus 1; 0 marks the end of a list.
        var first = new int[mesh.Corners.Length];
        var next = ArrayPool<int>.Shared.Rent(corners.Length);
        // The index of the second vertex of each triangle edge. Negative if two triangles share the edge, which is then no border.
        var ends = ArrayPool<int>.Shared.Rent(corners.Length);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            Use(i, corners[i], corners[i + 1]);
            Use(i + 1, corners[i], corners[i + 2]);
            Use(i + 2, corners[i + 1], corners[i + 2]);
        }

        var single = new List<(int, int)>();
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            if (ends[i] >= 0) single.Add((corners[i], corners[i + 1]));
            if (ends[i + 1] >= 0) single.Add((corners[i], corners[i + 2]));
            if (ends[i + 2] >= 0) single.Add((corners[i + 1], corners[i + 2]));
        }

        ArrayPool<int>.Shared.Return(next);
        ArrayPool<int>.Shared.Return(ends);
        return single;

        void Use(int edge, int from, int to)
        {
            int low = Math.Min(from, to), high = Math.Max(from, to);
            for (var at = first[low]; at > 0; at = next[at - 1])
            {
                if (ends[at - 1] != high && ends[at - 1] != ~high) continue;
                ends[at - 1] = ends[edge] = ~high;
                return;
            }

            ends[edge] = high;
            next[edge] = first[low];
            first[low] = edge + 1;
        }
    }

    /// <summary>Merges vertices at the same position, and removes the edges that two triangles then share.</summary>
    private static List<(int From, int To)> CloseSeams(Vector3[] places, List<(int From, int To)> edges)
    {
        var numbers = new Dictionary<Vector3, int>(edges.Count);
        var uses = new Dictionary<(int, int), int>(edges.Count);
        for (var i = 0; i < edges.Count; i++)
        {
            edges[i] = (Number(edges[i].From), Number(edges[i].To));
            uses[Key(edges[i])] = uses.GetValueOrDefault(Key(edges[i])) + 1;
        }

        edges.RemoveAll(edge => uses[Key(edge)] > 1);
        return edges;

        int Number(int corner) => numbers.TryAdd(places[corner], corner) ? corner : numbers[places[corner]];
        static (int, int) Key((int From, int To) edge) => (Math.Min(edge.From, edge.To), Math.Max(edge.From, edge.To));
    }
}
