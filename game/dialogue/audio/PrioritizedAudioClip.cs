using System;
using System.Runtime.CompilerServices;
using Engine;

/// <summary>
/// An audio clip with a priority. A clip with a lower value silences clips with higher values. Clips with a value of 0 or less are always
/// heard and silence no others.
/// </summary>
[Serializable]
public sealed class PrioritizedAudioClip : IEquatable<AudioClip>
{
    public AudioClip? clip;
    public float priority;

    /// <summary>Notifies the source that plays the clip when a more important one silences it.</summary>
    internal Action<PrioritizedAudioClip>? priorityChangedCallback;

    public PrioritizedAudioClip()
    {
    }

    public PrioritizedAudioClip(AudioClip? clip, float priority)
    {
        this.clip = clip;
        this.priority = priority;
    }

    public void PriorityOverruled() => priorityChangedCallback?.Invoke(this);

    public bool Equals(AudioClip? other) => ReferenceEquals(clip.OrNull(), other.OrNull());
    public override bool Equals(object? other) => other is AudioClip otherClip ? Equals(otherClip) : ReferenceEquals(this, other);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
    public override string ToString() => FormattableString.Invariant($"{clip?.Name} ({priority})");

    public static bool operator ==(AudioClip? clip, PrioritizedAudioClip? prioritized) =>
        ReferenceEquals(clip.OrNull(), prioritized?.clip.OrNull());
    public static bool operator !=(AudioClip? clip, PrioritizedAudioClip? prioritized) => !(clip == prioritized);
    public static bool operator <(PrioritizedAudioClip a, PrioritizedAudioClip b) => a.priority < b.priority;
    public static bool operator >(PrioritizedAudioClip a, PrioritizedAudioClip b) => a.priority > b.priority;
}
