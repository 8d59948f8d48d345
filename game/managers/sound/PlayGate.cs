using System.Collections.Generic;

/// <summary>Decides which of a scene's sounds may be heard together: only those of the most important priority.</summary>
internal sealed class PlayGate
{
    private List<PrioritizedAudioClip> prioritizedClips = [];
    private List<PrioritizedAudioClip> overruled = [];
    private float currentPriority = float.PositiveInfinity;

    public bool CanPlay(PrioritizedAudioClip clip) => clip.priority <= currentPriority;

    /// <summary>Lets a clip be heard, and silences what is less important, or false.</summary>
    /// <param name="isShared">Whether clips of the same priority leave each other in peace.</param>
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

    // Whoever is told stops, and takes its clip out of the list that counts now.
    private void Overrule()
    {
        (prioritizedClips, overruled) = (overruled, prioritizedClips);
        foreach (var clip in overruled) clip.PriorityOverruled();
        overruled.Clear();
    }
}
