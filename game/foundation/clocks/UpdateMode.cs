/// <summary>The clock by which an object's movement is timed. Saves and levels store the numeric values.</summary>
public enum UpdateMode
{
    Normal = 0,
    Physics = 1,
    SmoothTime = 2,
    UnscaledTime = 3,
}
