namespace Engine;

/// <summary>A renderer's data in the cache of static scenery.</summary>
internal struct StillMark
{
    /// <summary>How often the renderer has moved or changed its shape, and the number of the frame in which this last happened.</summary>
    public int Moves, LastMove;

    /// <summary>How often the renderer has changed after it had been cached.</summary>
    public int Slips;

    /// <summary>Whether the cached image contains the renderer.</summary>
    public bool IsKept;

    /// <summary>
    /// The renderer's bounds when it was cached. <see cref="Look"/> and <see cref="KeptMoves"/> describe its appearance and its number of
    /// moves at that time.
    /// </summary>
    public Bounds Box;
    public int Look, KeptMoves;
}
