/// <summary>How the camera gets to what it is asked to show.</summary>
public enum TargetMode
{
    /// <summary>Follows all the time, smoothed or at a constant speed.</summary>
    MoveTowards = 0,

    /// <summary>Travels there once, in a fixed time.</summary>
    Interpolate = 1,
}
