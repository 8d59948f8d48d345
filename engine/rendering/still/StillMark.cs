namespace Engine;

/// <summary>The data that the cache of static scenery stores for a renderer.</summary>
internal struct StillMark
{
    /// <summary>The number of times the renderer has moved or changed its shape, and the frame in which this last happened.</summary>
    public int Moves, LastMove;

    /// <summary>The number of times the renderer has changed after it had been cached.</summary>
    public int Slips;

    /// <summary>Whether the cached image contains the renderer.</summary>
    public bool IsKept;

    /// <summary>The bounds, look and number of moves of the renderer when it was cached.</summary>
    public Bounds Box;
    public int Look, KeptMoves;
}
