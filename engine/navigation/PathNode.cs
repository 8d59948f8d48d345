namespace Engine;

/// <summary>A stretch of an edge that is seen from the last turn of a way, and through which the
/// way may go on into the next triangle.</summary>
internal struct PathNode
{
    /// <summary>The edge as the triangle beyond it sees it.</summary>
    public int Edge;

    /// <summary>The ends of the stretch, left and right for someone who walks through.</summary>
    public Double3 Left;

    public Double3 Right;

    /// <summary>The corners at the ends round which a way may turn; <see cref="PathSearch.NoTurn"/>
    /// where the view ends in mid-edge.</summary>
    public int LeftTurn;

    public int RightTurn;

    /// <summary>The last turn, and the length of the way up to it.</summary>
    public Double3 Root;

    public double Length;

    /// <summary>The node from which this one was reached, or -1.</summary>
    public int Parent;
}
