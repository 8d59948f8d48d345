using Engine;

/// <summary>A gapless sequence that can send each clip to a different mixer group.</summary>
public sealed class ControlledAudioSequenceOverrideOutput : ControlledAudioSequence
{
    /// <summary>Clips without an entry use the group of the audio source.</summary>
    public MixerGroup?[] groupOverrides = [];

    private MixerGroup? defaultGroup;

    public MixerGroup? GetGroup(AudioClip? clip) => GetGroup(GetClipIndex(clip));
    public MixerGroup? GetGroup(int index) =>
        index >= 0 && index < groupOverrides.Length && groupOverrides[index].Exists() ? groupOverrides[index] : defaultGroup;

    protected override void OnCreated()
    {
        base.OnCreated();
        defaultGroup = CachedAudioSource.Group;
    }

    protected override bool PlayNext(PrioritizedAudioClip? clip, double time)
    {
        Gapless.SourceFor(time).Group = GetGroup(clip?.clip);
        return base.PlayNext(clip, time);
    }
}
