/// <summary>The clock for an object's movement. Saves and levels store the numeric values.</summary>
public enum UpdateMode
{
    Normal = 0,
    Physics = 1,
    SmoothTime = 2,
    UnscaledTime = 3,
}
