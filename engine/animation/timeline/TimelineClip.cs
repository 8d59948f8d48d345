namespace Engine;

/// <summary>A section of a timeline track. The clip's behaviour defines what happens during playback.</summary>
public abstract class TimelineClip : DataAsset
{
    /// <summary>Seconds from the beginning of the timeline.</summary>
    public double start;

    public double duration;

    /// <summary>Creates the clip's behaviour for one playback graph.</summary>
    protected internal abstract TimelineBehaviour CreatePlayable(TimelineGraph graph, SceneObject owner);
}
