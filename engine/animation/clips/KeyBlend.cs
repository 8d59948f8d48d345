namespace Engine;

/// <summary>How a track moves from one key to the next.</summary>
public enum KeyBlend
{
    /// <summary>Starts and arrives softly, as a pose does.</summary>
    Smooth = 0,
    Linear = 1,

    /// <summary>Holds each key until the next.</summary>
    Step = 2,
}
