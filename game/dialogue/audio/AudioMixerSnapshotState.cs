using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>
/// A request for a mood: a setting of the audio mixer, optionally with music. The scene's audio manager selects one of the requests.
/// </summary>
public sealed class AudioMixerSnapshotState : ErrorLessStateBehaviour, IComparable<AudioMixerSnapshotState>
{
    /// <summary>The setting of the audio mixer, or null if only the music changes.</summary>
    public MixerSnapshot? snapshot;

    public AudioManagerSnapshotState snapshotState;

    /// <summary>Seconds until the mixer has reached the setting.</summary>
    public float transitionDurationIn;

    /// <summary>The lowest value wins.</summary>
    public float priority;

    public bool useAudioSource;
    public ControlledAudioSource? audioSource;

    /// <summary>Seconds in which the music of this mood fades out when another mood replaces it.</summary>
    public float audioSourceTransitionOutDuration;

    public Priority Priority => new(priority);

    /// <summary>Saves refer to this component, but it has no state of its own.</summary>
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;

    public int CompareTo(AudioMixerSnapshotState? other) => other is null ? 1 : Priority.CompareTo(other.Priority);

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
