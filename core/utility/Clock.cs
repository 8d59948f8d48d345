namespace QuenbyCore.Utility;

/// <summary>The clocks of time values and movements. Save games contain the numbers.</summary>
public enum Clock
{
    Normal = 0,
    FixedTime = 1,
    SmoothTime = 2,
    UnscaledTime = 3,
    RealTime = 4,
    DspTime = 5,
}
