namespace Engine;

/// <summary>
/// A node of the <see cref="PathSearch"/>: a section of a triangle's edge through which the path can continue. The whole section is visible
/// from the last corner of the path.
/// </summary>
internal struct PathNode
{
    /// <summary>Index of the edge that the path crosses, as an edge of the triangle that the path enters.</summary>
    public int Edge;

    /// <summary>
    /// The left end of the visible section of the edge, as seen in the direction of the path. <see cref="Right"/> is the other end.
    /// </summary>
    public Double3 Left;

    public Double3 Right;

    /// <summary>
    /// The mesh corners at the left and right end of the edge section, around which the path can turn. <see cref="PathSearch.NoTurn"/> for
    /// an end that isn't a mesh corner.
    /// </summary>
    public int LeftTurn;

    public int RightTurn;

    /// <summary>The path's last corner, and its length up to there.</summary>
    public Double3 Root;

    public double Length;

    /// <summary>The index of the previous node, or -1.</summary>
    public int Parent;
}
