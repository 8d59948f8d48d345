namespace Engine;

/// <summary>Whether a director plays.</summary>
public enum DirectorState
{
    /// <summary>Also when stopped.</summary>
    Paused = 0,
    Playing = 1,

    /// <summary>Never entered; kept for the numbers that are shown.</summary>
    Delayed = 2,
}
