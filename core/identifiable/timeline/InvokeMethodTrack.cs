using Engine;

namespace QuenbyCore.Utility;

/// <summary>A track whose clips call methods of the component to which it is bound.</summary>
public sealed class InvokeMethodTrack : TimelineTrack
{
    protected override TimelineBehaviour? CreateTrackMixer(TimelineGraph graph, SceneObject owner, int inputCount)
    {
        var binding = graph.Director.GetBinding(this) as Component;
        foreach (var clip in clips)
            if (clip is InvokeMethodClip invoking) invoking.TargetBehaviour = binding;
        return null;
    }
}
