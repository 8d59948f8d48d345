/// <summary>The clock that drives a mechanism. Saves and levels hold the numbers.</summary>
public enum UpdateMode
{
    Normal = 0,
    Physics = 1,
    SmoothTime = 2,
    UnscaledTime = 3,
}
