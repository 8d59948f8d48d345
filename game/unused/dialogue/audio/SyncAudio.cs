using System.Collections.Generic;
using Engine;

/// <summary>Keeps the audio sources on this object and its children at the same playback position as a leading source.</summary>
public sealed class SyncAudio : Component
{
    public AudioSource syncSource = null!;
    public float secondsBetweenSync;

    private readonly List<AudioSource> localAudioSources = [];
    private float lastSync;

    protected override void OnCreated() => GetAllInChildren(localAudioSources, includeInactive: true);

    protected override void OnFrame()
    {
        if (Time.Now - lastSync <= secondsBetweenSync) return;
        lastSync = Time.Now;
        if (!syncSource.Exists() || syncSource.Clip is null) return;
        var place = syncSource.SamplePosition;
        foreach (var source in localAudioSources)
            if (source.Exists() && source.Clip is { } clip && place < clip.FrameCount) source.SamplePosition = place;
    }
}
