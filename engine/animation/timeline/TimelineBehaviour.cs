namespace Engine;

/// <summary>What a clip does in a running graph.</summary>
public abstract class TimelineBehaviour
{
    /// <summary>The clip starts to play.</summary>
    protected internal virtual void OnPlay()
    {
    }
}
