using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A tree of groups with named volumes for options and snapshots for the mood of the moment; the two
/// never overwrite each other.</summary>
public sealed class AudioMixer : DataAsset
{
    private const float Silence = -80f;

    /// <summary>Parents stand before their children.</summary>
    public List<MixerGroup> groups = [];

    /// <summary>The first one is in force at the start.</summary>
    public List<MixerSnapshot> snapshots = [];

    /// <summary>The names under which volumes can be set from outside, each with its group.</summary>
    public List<ExposedVolume> exposed = [];

    private readonly List<GroupLevel> levels = [];
    private readonly Dictionary<string, float> volumes = [];
    private readonly HashSet<string> changedVolumes = [];
    private SoundMixer? levelsBelongTo;
    private float[]? transition;
    private float transitionSeconds;

    /// <summary>Makes a mixer with one group, named "Master".</summary>
    public static AudioMixer Create(string name)
    {
        var mixer = Create<AudioMixer>();
        mixer.Name = name;
        mixer.AddGroup("Master");
        return mixer;
    }

    /// <summary>Adds a group below another, or below the first one.</summary>
    public MixerGroup AddGroup(string name, MixerGroup? parent = null)
    {
        var group = Create<MixerGroup>();
        group.Name = name;
        group.mixer = this;
        group.parent = parent ?? (groups.Count > 0 ? groups[0] : null);
        groups.Add(group);
        return group;
    }

    /// <summary>Lets the group's volume be set by name.</summary>
    public void Expose(string name, MixerGroup group, float decibels = 0f) =>
        exposed.Add(new ExposedVolume { name = name, group = group, decibels = decibels });

    /// <summary>Adds a snapshot that changes the given groups and leaves the others at 0 dB.</summary>
    public MixerSnapshot AddSnapshot(string name, params ReadOnlySpan<(MixerGroup Group, float Decibels)> changes)
    {
        var snapshot = Create<MixerSnapshot>();
        snapshot.Name = name;
        snapshot.mixer = this;
        foreach (var group in groups)
        {
            var decibels = 0f;
            foreach (var change in changes)
                if (ReferenceEquals(change.Group, group)) decibels = change.Decibels;
            snapshot.decibels.Add(decibels);
        }

        snapshots.Add(snapshot);
        return snapshot;
    }

    public MixerGroup? FindGroup(string name) => groups.Find(group => group.Name == name);

    /// <summary>Reads an exposed volume in decibels; false for an unknown name.</summary>
    public bool TryGetVolume(string name, out float decibels)
    {
        if (volumes.TryGetValue(name, out decibels)) return true;
        var found = FindExposed(name);
        decibels = found?.decibels ?? 0f;
        return found is not null;
    }

    /// <summary>Sets an exposed volume in decibels; false for an unknown name or a value that is not finite.
    /// From -80 down it is silence.</summary>
    public bool TrySetVolume(string name, float decibels)
    {
        if (!float.IsFinite(decibels) || FindExposed(name) is null) return false;
        volumes[name] = decibels;
        changedVolumes.Add(name);
        Sound.Changed(this);
        return true;
    }

    /// <summary>Moves all volumes to a snapshot, linearly and on the audio clock, from where they stand.</summary>
    public void TransitionTo(MixerSnapshot snapshot, float seconds) => TransitionTo([snapshot], [1f], seconds);

    /// <summary>Moves to a blend of snapshots; the weights are scaled to sum 1.</summary>
    public void TransitionTo(ReadOnlySpan<MixerSnapshot> blend, ReadOnlySpan<float> weights, float seconds)
    {
        var sum = 0f;
        foreach (var weight in weights) sum += weight;
        if (!(sum > 0f) || !float.IsFinite(sum) || !float.IsFinite(seconds)) return;
        transition = new float[groups.Count];
        for (var i = 0; i < blend.Length; i++)
            for (var group = 0; group < transition.Length; group++)
                transition[group] += FactorOf(blend[i], group) * weights[i] / sum;
        transitionSeconds = Math.Max(seconds, 0f);
        Sound.Changed(this);
    }

    internal GroupLevel? LevelOf(MixerGroup group)
    {
        if (!ReferenceEquals(levelsBelongTo, Sound.Mixer))
        {
            // A new game has begun: its mixer knows none of the groups yet.
            levels.Clear();
            levelsBelongTo = Sound.Mixer;
        }

        while (levels.Count < groups.Count)
        {
            var next = groups[levels.Count];
            var parent = next.parent is null ? -1 : groups.IndexOf(next.parent);
            var level = new GroupLevel(parent >= 0 && parent < levels.Count
                ? levels[parent] : null, ExposedFactor(next), snapshots.Count > 0 ? FactorOf(snapshots[0], levels.Count) : 1f);
            levels.Add(level);
            Sound.Add(level);
        }

        var index = groups.IndexOf(group);
        return index >= 0 ? levels[index] : null;
    }

    /// <summary>The frame's end: what was set in it goes to the mixing thread.</summary>
    internal void HandOver(List<GroupChange> changes)
    {
        foreach (var name in changedVolumes)
            if (FindExposed(name)?.group is { } group && LevelOf(group) is { } level)
                changes.Add(new GroupChange(level, ExposedFactor(group), false, 0f));
        changedVolumes.Clear();
        if (transition is null) return;
        for (var i = 0; i < transition.Length; i++)
            if (LevelOf(groups[i]) is { } level) changes.Add(new GroupChange(level, transition[i], true, transitionSeconds));
        transition = null;
    }

    private ExposedVolume? FindExposed(string name)
    {
        foreach (var volume in exposed)
            if (volume.name == name) return volume;
        return null;
    }

    /// <summary>Several names may lead to one group; their volumes multiply.</summary>
    private float ExposedFactor(MixerGroup group)
    {
        var factor = 1f;
        foreach (var volume in exposed)
            if (ReferenceEquals(volume.group, group)) factor *= ToFactor(volumes.GetValueOrDefault(volume.name, volume.decibels));
        return factor;
    }

    private static float FactorOf(MixerSnapshot snapshot, int group) =>
        group < snapshot.decibels.Count ? ToFactor(snapshot.decibels[group]) : 1f;
    private static float ToFactor(float decibels) => decibels <= Silence ? 0f : MathF.Pow(10f, decibels / 20f);
}
