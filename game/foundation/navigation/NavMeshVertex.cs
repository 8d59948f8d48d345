using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>A vertex of the navmesh's outline and its neighbours there.</summary>
public sealed class NavMeshVertex(Vector3 position) : IEnumerable<NavMeshVertex>
{
    private NavMeshVertex[]? neighbors;
    private Vector3[] neighborDirections = [];

    public Vector3 Position => position;
    public int Count => neighbors?.Length ?? 0;
    public NavMeshVertex this[int index] => neighbors![index];

    /// <summary>Whether the vertex is on the border of the mesh. Set by <see cref="CalculateIsBorderVertex"/>.</summary>
    public bool IsBorderVertex { get; set; }

    /// <summary>Sets the neighbours. Only the first call has an effect.</summary>
    public void SetNeighbors(NavMeshVertex[] neighbors)
    {
        if (this.neighbors is not null) return;
        this.neighbors = neighbors;
        neighborDirections = new Vector3[neighbors.Length];
        for (var i = 0; i < neighbors.Length; i++) neighborDirections[i] = (neighbors[i].Position - position).Normalized;
    }

    /// <summary>
    /// Finds the direction to a neighbouring vertex of the outline that is closest to the given direction. Returns false if even this one
    /// points backwards.
    /// </summary>
    public bool GetClosestNeighborDirection(Vector3 direction, out Vector3 neighborDirection)
    {
        neighborDirection = Vector3.Zero;
        var best = float.NegativeInfinity;
        foreach (var candidate in neighborDirections)
        {
            var likeness = Vector3.Dot(candidate, direction);
            if (likeness <= best) continue;
            best = likeness;
            neighborDirection = candidate;
        }

        return best >= 0f;
    }

    public void CalculateIsBorderVertex() => IsBorderVertex = TestIsBorderVertex(this);

    /// <summary>
    /// Returns whether a vertex is on the border of the mesh. This is the case if the vertex and one of its neighbours have fewer than two
    /// neighbours in common. Only works if the graph contains all vertices of the mesh.
    /// </summary>
    public static bool TestIsBorderVertex(NavMeshVertex vertex)
    {
        foreach (var neighbor in vertex)
            if (!HasMoreThanOneCommonNeighbor(vertex, neighbor)) return true;
        return false;
    }

    public static bool HasMoreThanOneCommonNeighbor(NavMeshVertex a, NavMeshVertex b)
    {
        var common = 0;
        foreach (var neighbor in a)
            foreach (var other in b)
                if (ReferenceEquals(neighbor, other)) common++;
        return common > 1;
    }

    public IEnumerator<NavMeshVertex> GetEnumerator() => ((IEnumerable<NavMeshVertex>)(neighbors ?? [])).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
