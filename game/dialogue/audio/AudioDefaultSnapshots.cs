using Engine;

/// <summary>Lists the moods that are always available in a scene. A mood is a setting of the audio mixer, and optionally music.</summary>
public sealed class AudioDefaultSnapshots : Component
{
    public AudioMixerSnapshotState[] worldDefaults = [];

    public AudioMixerSnapshotState[] Defaults => worldDefaults;
}
