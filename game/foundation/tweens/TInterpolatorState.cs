public enum TInterpolatorState
{
    Stopped = 0,
    MovingForward = 1,
    MovingBackwards = 2,

    /// <summary>The tween has arrived at 1.</summary>
    ForwardReached = 3,

    /// <summary>The tween has arrived at 0.</summary>
    BackwardsReached = 4,
}
