namespace QuenbyCore.Utility;

/// <summary>The time on which a moment or a movement runs. Saves hold the numbers.</summary>
public enum Clock
{
    Normal = 0,
    FixedTime = 1,
    SmoothTime = 2,
    UnscaledTime = 3,
    RealTime = 4,
    DspTime = 5,
}
