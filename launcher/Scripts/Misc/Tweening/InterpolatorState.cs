namespace Quenby.Launcher;

public enum InterpolatorState
{
    Stopped = 0,
    MovingForward = 1,
    MovingBackwards = 2,

    /// <summary>The value has reached 1.</summary>
    ForwardReached = 3,

    /// <summary>The value has reached 0.</summary>
    BackwardsReached = 4,
}
