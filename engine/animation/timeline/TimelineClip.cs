namespace Engine;

/// <summary>A stretch of a track; what happens in it is up to the behaviour that it makes.</summary>
public abstract class TimelineClip : DataAsset
{
    /// <summary>In seconds from the timeline's start.</summary>
    public double start;

    public double duration;

    /// <summary>Makes the behaviour that runs in one graph.</summary>
    protected internal abstract TimelineBehaviour CreatePlayable(TimelineGraph graph, SceneObject owner);
}
