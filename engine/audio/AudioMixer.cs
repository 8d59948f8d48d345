using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A tree of groups with named volumes for options and snapshots for the mood of the moment; the two never overwrite each other.</summary>
public sealed class AudioMixer : DataAsset
{
    /// <summary>Parents stand before their children.</summary>
    public List<MixerGroup> groups = [];

    public List<MixerSnapshot> snapshots = [];

    /// <summary>The names under which volumes can be set from outside, each with its group.</summary>
    public List<ExposedVolume> exposed = [];

    /// <summary>Makes a mixer with one group, named "Master".</summary>
    public static AudioMixer Create(string name) => throw new NotImplementedException();

    public MixerGroup AddGroup(string name, MixerGroup? parent = null) => throw new NotImplementedException();

    /// <summary>Lets the group's volume be set by name.</summary>
    public void Expose(string name, MixerGroup group, float decibels = 0f) => throw new NotImplementedException();

    /// <summary>Adds a snapshot that changes the given groups and leaves the others at 0 dB.</summary>
    public MixerSnapshot AddSnapshot(string name, params ReadOnlySpan<(MixerGroup Group, float Decibels)> volumes) => throw new NotImplementedException();

    public MixerGroup? FindGroup(string name) => groups.Find(group => group.Name == name);
    public MixerSnapshot? FindSnapshot(string name) => snapshots.Find(snapshot => snapshot.Name == name);

    /// <summary>Reads an exposed volume in decibels; false for an unknown name.</summary>
    public bool TryGetVolume(string name, out float decibels) => throw new NotImplementedException();

    /// <summary>Sets an exposed volume in decibels; false for an unknown name or a value that is not finite. From -80 down it is silence.</summary>
    public bool TrySetVolume(string name, float decibels) => throw new NotImplementedException();

    public void TransitionTo(MixerSnapshot snapshot, float seconds) => throw new NotImplementedException();

    /// <summary>Moves to a blend of snapshots; the weights are scaled to sum 1.</summary>
    public void TransitionTo(ReadOnlySpan<MixerSnapshot> blend, ReadOnlySpan<float> weights, float seconds) => throw new NotImplementedException();
}
