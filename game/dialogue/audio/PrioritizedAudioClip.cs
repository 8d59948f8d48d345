using System;
using System.Runtime.CompilerServices;
using Engine;

/// <summary>A sound and how important it is: the lower value silences the higher one. 0 or less is always
/// heard, and silences nobody.</summary>
[Serializable]
public sealed class PrioritizedAudioClip : IEquatable<AudioClip>
{
    public AudioClip? clip;
    public float priority;

    /// <summary>Set by the source that plays the clip, to hear that something more important is played instead.</summary>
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
