namespace Engine;

/// <summary>The action of a timeline clip during playback.</summary>
public abstract class TimelineBehaviour
{
    /// <summary>Called when the clip starts.</summary>
    protected internal virtual void OnPlay()
    {
    }
}
