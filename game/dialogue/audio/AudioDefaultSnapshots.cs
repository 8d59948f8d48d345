using Engine;

/// <summary>The moods of sound among which a scene always chooses.</summary>
public sealed class AudioDefaultSnapshots : Component
{
    public AudioMixerSnapshotState[] worldDefaults = [];

    public AudioMixerSnapshotState[] Defaults => worldDefaults;
}
