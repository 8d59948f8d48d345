namespace Engine;

/// <summary>What the picture of still scenery knows of one renderer.</summary>
internal struct StillMark
{
    /// <summary>How often it has moved or changed its shape, and in which frame last.</summary>
    public int Moves, LastMove;

    /// <summary>How often it has begun to live after it had been kept.</summary>
    public int Slips;

    /// <summary>True while the kept picture shows it.</summary>
    public bool IsKept;

    /// <summary>Where it was then, how it looked, and how often it had moved.</summary>
    public Bounds Box;
    public int Look, KeptMoves;
}
