namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>Interrupted by the system, for example by an incoming call.</summary>
    Canceled,
}
