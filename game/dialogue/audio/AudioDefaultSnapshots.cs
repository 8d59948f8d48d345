using Engine;

/// <summary>Lists the moods that are always available in a scene: settings of the audio mixer, optionally with music.</summary>
public sealed class AudioDefaultSnapshots : Component
{
    public AudioMixerSnapshotState[] worldDefaults = [];

    public AudioMixerSnapshotState[] Defaults => worldDefaults;
}
