namespace Engine;

/// <summary>The result of a navmesh query: the nearest point, or the end of a traced line.</summary>
public struct NavigationHit
{
    public Vector3 Position { get; internal set; }

    /// <summary>
    /// The horizontal unit normal of the border that stopped the line, pointing back into the mesh; zero if no border did.
    /// </summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>Distance from the requested position to the point found.</summary>
    public float Distance { get; internal set; }

    /// <summary>The area number at the point.</summary>
    public int Area { get; internal set; }
}
