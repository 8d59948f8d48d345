namespace Engine;

/// <summary>A point on the walkable mesh, as the nearest one or as the end of a straight way.</summary>
public struct NavigationHit
{
    public Vector3 Position { get; internal set; }

    /// <summary>The direction back into the mesh at the border that stopped the way, level and of
    /// length 1; zero where no border did.</summary>
    public Vector3 Normal { get; internal set; }

    /// <summary>From the asked position to the point found.</summary>
    public float Distance { get; internal set; }

    /// <summary>The area number of the triangle reached.</summary>
    public int Area { get; internal set; }
}
