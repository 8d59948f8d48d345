using System.Collections.Generic;

namespace Engine;

/// <summary>Clips that act on one object, which the director binds to the track.</summary>
public abstract class TimelineTrack : DataAsset
{
    public List<TimelineClip> clips = [];

    /// <summary>Called when a director builds its graph, before the clips' own: here a track reads its
    /// binding and hands it to its clips.</summary>
    protected internal virtual TimelineBehaviour? CreateTrackMixer(TimelineGraph graph, SceneObject owner, int inputCount) => null;
}
