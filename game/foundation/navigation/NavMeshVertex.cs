using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>A corner of the walkable area's outline, with the corners to which the outline leads on.</summary>
public sealed class NavMeshVertex(Vector3 position) : IEnumerable<NavMeshVertex>
{
    private NavMeshVertex[]? neighbors;
    private Vector3[] neighborDirections = [];

    public Vector3 Position => position;
    public int Count => neighbors?.Length ?? 0;
    public NavMeshVertex this[int index] => neighbors![index];

    /// <summary>Known only after <see cref="CalculateIsBorderVertex"/>.</summary>
    public bool IsBorderVertex { get; set; }

    /// <summary>Counts once.</summary>
    public void SetNeighbors(NavMeshVertex[] neighbors)
    {
        if (this.neighbors is not null) return;
        this.neighbors = neighbors;
        neighborDirections = new Vector3[neighbors.Length];
        for (var i = 0; i < neighbors.Length; i++) neighborDirections[i] = (neighbors[i].Position - position).Normalized;
    }

    /// <summary>The way along the outline that fits a direction best; false when it leads back rather than on.</summary>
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

    /// <summary>In a graph of all corners, one on the border has a neighbour with which it shares fewer than two others.</summary>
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
