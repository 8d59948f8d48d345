using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A tree of mixer groups. Volumes set by name (options menu) and by snapshots (mood of a room) are stored separately and multiplied.
/// </summary>
public sealed class AudioMixer : DataAsset
{
    private const float Silence = -80f;

    /// <summary>All groups; parents come before their children.</summary>
    public List<MixerGroup> groups = [];

    /// <summary>The available snapshots. The first one is active at the start.</summary>
    public List<MixerSnapshot> snapshots = [];

    /// <summary>The names by which group volumes can be set.</summary>
    public List<ExposedVolume> exposed = [];

    private readonly List<GroupLevel> levels = [];
    private readonly Dictionary<string, float> volumes = [];
    private readonly HashSet<string> changedVolumes = [];
    private SoundMixer? levelsBelongTo;
    private float[]? transition;
    private float transitionSeconds;

    /// <summary>Creates a mixer with one group, named "Master".</summary>
    public static AudioMixer Create(string name)
    {
        var mixer = Create<AudioMixer>();
        mixer.Name = name;
        mixer.AddGroup("Master");
        return mixer;
    }

    /// <summary>Adds a group as a child of the given parent, or of the first group.</summary>
    public MixerGroup AddGroup(string name, MixerGroup? parent = null)
    {
        var group = Create<MixerGroup>();
        group.Name = name;
        group.mixer = this;
        group.parent = parent ?? (groups.Count > 0 ? groups[0] : null);
        groups.Add(group);
        return group;
    }

    /// <summary>Makes the volume of a group accessible by name.</summary>
    public void Expose(string name, MixerGroup group, float decibels = 0f) =>
        exposed.Add(new ExposedVolume { name = name, group = group, decibels = decibels });

    /// <summary>Adds a snapshot with the given volumes. All other groups have 0 dB.</summary>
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

    /// <summary>Gets a volume in decibels. Returns false if the name is unknown.</summary>
    public bool TryGetVolume(string name, out float decibels)
    {
        if (volumes.TryGetValue(name, out decibels)) return true;
        var found = FindExposed(name);
        decibels = found?.decibels ?? 0f;
        return found is not null;
    }

    /// <summary>
    /// Sets a volume by its name, in decibels; -80 and less is silence. Returns false if the name is unknown or the value isn't finite.
    /// </summary>
    public bool TrySetVolume(string name, float decibels)
    {
        if (!float.IsFinite(decibels) || FindExposed(name) is null) return false;
        volumes[name] = decibels;
        changedVolumes.Add(name);
        Sound.Changed(this);
        return true;
    }

    /// <summary>Changes all volumes linearly to those of a snapshot. The duration is measured by the audio clock.</summary>
    public void TransitionTo(MixerSnapshot snapshot, float seconds) => TransitionTo([snapshot], [1f], seconds);

    /// <summary>Changes all volumes to a weighted average of several snapshots. The weights are normalized.</summary>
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
            // After a restart of the game, these volumes still belong to the previous sound mixer. They are removed here and created again
            // below.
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

    /// <summary>Passes this frame's changes to the mixing thread. Called at the end of the frame.</summary>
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

    /// <summary>Returns a group's total volume factor. Several named volumes can apply to the same group; they are multiplied.</summary>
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
