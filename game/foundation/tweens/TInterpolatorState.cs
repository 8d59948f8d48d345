/// <summary>What a tween is doing, or where it has arrived.</summary>
public enum TInterpolatorState
{
    Stopped = 0,
    MovingForward = 1,
    MovingBackwards = 2,

    /// <summary>Arrived at 1.</summary>
    ForwardReached = 3,

    /// <summary>Arrived at 0.</summary>
    BackwardsReached = 4,
}
