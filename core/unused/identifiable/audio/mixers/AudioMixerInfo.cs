using System;
using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>What of a mixer is watched and saved.</summary>
[Serializable]
public sealed class AudioMixerInfo
{
    public AudioMixer? audioMixer;
    public MixerSnapshot[] snapshots = [];

    /// <summary>The snapshot that counts from the start.</summary>
    public int defaultSnapshotIndex = -1;

    /// <summary>The names of the volumes that code changes.</summary>
    public string[] parameters = [];
}
