using Engine;

/// <summary>A sequence whose clips may go through different groups of the mixer.</summary>
public sealed class ControlledAudioSequenceOverrideOutput : ControlledAudioSequence
{
    /// <summary>For each clip its group; without one it goes where the source was set up to go.</summary>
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
