using System.Collections.Generic;

namespace Engine;

/// <summary>A series of clips for one object, which the director binds to the track.</summary>
public abstract class TimelineTrack : DataAsset
{
    public List<TimelineClip> clips = [];

    /// <summary>
    /// Called when a director starts a timeline, before the clips create their behaviours. A track can pass its bound object to its clips
    /// here.
    /// </summary>
    protected internal virtual TimelineBehaviour? CreateTrackMixer(TimelineGraph graph, SceneObject owner, int inputCount) => null;
}
