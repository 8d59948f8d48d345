using System;
using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>The snapshots and parameters of a mixer that are controlled and saved.</summary>
[Serializable]
public sealed class AudioMixerInfo
{
    public AudioMixer? audioMixer;
    public MixerSnapshot[] snapshots = [];

    public int defaultSnapshotIndex = -1;

    /// <summary>The names of the volume parameters that code changes.</summary>
    public string[] parameters = [];
}
