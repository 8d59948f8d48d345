namespace Engine;

/// <summary>Which clock moves a director. Saves carry these numbers.</summary>
public enum DirectorClock
{
    Audio = 0,
    Game = 1,
    Unscaled = 2,

    /// <summary>Time moves only when it is set.</summary>
    Manual = 3,
}
