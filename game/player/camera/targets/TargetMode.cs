/// <summary>How the camera moves to a new view.</summary>
public enum TargetMode
{
    /// <summary>The camera follows the target continuously, either smoothly or at a constant speed.</summary>
    MoveTowards = 0,

    /// <summary>Moves to the target once, in a fixed time.</summary>
    Interpolate = 1,
}
