namespace Engine;

/// <summary>A renderer's data in the cache of static scenery.</summary>
internal struct StillMark
{
    /// <summary>How often the renderer has moved or changed its shape, and the frame of the last time.</summary>
    public int Moves, LastMove;

    /// <summary>How often the renderer has changed after it had been cached.</summary>
    public int Slips;

    /// <summary>Whether the cached image contains the renderer.</summary>
    public bool IsKept;

    /// <summary>The bounds, look and number of moves of the renderer when it was cached.</summary>
    public Bounds Box;
    public int Look, KeptMoves;
}
