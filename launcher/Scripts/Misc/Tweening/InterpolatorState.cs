namespace Quenby.Launcher;

public enum InterpolatorState
{
    Stopped = 0,
    MovingForward = 1,
    MovingBackwards = 2,

    /// <summary>It has come to 1.</summary>
    ForwardReached = 3,

    /// <summary>It has come to 0.</summary>
    BackwardsReached = 4,
}
