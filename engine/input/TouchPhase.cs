namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>The system took the finger away, as when a call comes in.</summary>
    Canceled,
}
