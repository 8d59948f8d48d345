namespace Engine;

/// <summary>
/// A node of the <see cref="PathSearch"/>: the section of a triangle's edge visible from the path's last corner, through which the path can
/// continue.
/// </summary>
internal struct PathNode
{
    /// <summary>The index of the edge in the triangle that the path enters.</summary>
    public int Edge;

    /// <summary>The ends of the visible section, as seen when walking through it.</summary>
    public Double3 Left;

    public Double3 Right;

    /// <summary>
    /// The mesh corners at the ends of the edge section, around which the path can turn; <see cref="PathSearch.NoTurn"/> if an end isn't a
    /// corner.
    /// </summary>
    public int LeftTurn;

    public int RightTurn;

    /// <summary>The path's last corner, and its length up to there.</summary>
    public Double3 Root;

    public double Length;

    /// <summary>The index of the previous node, or -1.</summary>
    public int Parent;
}
