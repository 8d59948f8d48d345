namespace Engine;

/// <summary>The clock that advances a timeline <see cref="Director"/>. The numbers are stored in saves and must not change.</summary>
public enum DirectorClock
{
    Audio = 0,
    Game = 1,
    Unscaled = 2,

    /// <summary>Only code changes the time.</summary>
    Manual = 3,
}
