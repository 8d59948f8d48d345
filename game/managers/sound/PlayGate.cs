using System.Collections.Generic;

/// <summary>Allows only the sounds with the highest priority in a scene to play at the same time.</summary>
internal sealed class PlayGate
{
    private List<PrioritizedAudioClip> prioritizedClips = [];
    private List<PrioritizedAudioClip> overruled = [];
    private float currentPriority = float.PositiveInfinity;

    public bool CanPlay(PrioritizedAudioClip clip) => clip.priority <= currentPriority;

    /// <summary>Registers a clip and stops less important ones. Returns false if the clip must not play.</summary>
    /// <param name="isShared">Whether clips of the same priority can play at the same time.</param>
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

    // The lists are swapped because each notified clip stops and removes itself from the current list.
    private void Overrule()
    {
        (prioritizedClips, overruled) = (overruled, prioritizedClips);
        foreach (var clip in overruled) clip.PriorityOverruled();
        overruled.Clear();
    }
}
