namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>The touch was interrupted by the system, for example by an incoming call.</summary>
    Canceled,
}
