using System.Collections.Generic;

/// <summary>Allows only the sounds with the highest priority in a scene to play at the same time.</summary>
internal sealed class PlayGate
{
    private List<PrioritizedAudioClip> prioritizedClips = [];
    private List<PrioritizedAudioClip> overruled = [];
    private float currentPriority = float.PositiveInfinity;

    public bool CanPlay(PrioritizedAudioClip clip) => clip.priority <= currentPriority;

    /// <summary>Registers a clip and stops less important ones. Returns false if the clip must not play.</summary>
    /// <param name="isShared">Whether the clip can play together with clips of the same priority. If false, it replaces them.</param>
    public bool Register(PrioritizedAudioClip clip, bool isShared)
    {
        if (clip.priority <= 0f) return true;
        if (!CanPlay(clip)) return false;
        if (clip.priority < currentPriority || !isShared) Overrule();
        currentPriority = clip.priority;
        prioritizedClips.Add(clip);
        return true;
    }

    public void UnRegister(PrioritizedAudioClip clip)
    {
        prioritizedClips.Remove(clip);
        if (prioritizedClips.Count == 0) currentPriority = float.PositiveInfinity;
    }

    public void Clear()
    {
        prioritizedClips.Clear();
        currentPriority = float.PositiveInfinity;
    }

    // Each notified clip removes itself from the current list. The lists are swapped first, so that the list that is being iterated doesn't
    // change.
    private void Overrule()
    {
        (prioritizedClips, overruled) = (overruled, prioritizedClips);
        foreach (var clip in overruled) clip.PriorityOverruled();
        overruled.Clear();
    }
}
