using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A request for a mood of sound: a setting of the mixer, and perhaps music. The scene's audio manager picks
/// among those that were made.</summary>
public sealed class AudioMixerSnapshotState : ErrorLessStateBehaviour, IComparable<AudioMixerSnapshotState>
{
    /// <summary>Without one only the music changes.</summary>
    public MixerSnapshot? snapshot;

    public AudioManagerSnapshotState snapshotState;

    /// <summary>Seconds until the mixer is there.</summary>
    public float transitionDurationIn;

    /// <summary>The lower one wins.</summary>
    public float priority;

    public bool useAudioSource;
    public ControlledAudioSource? audioSource;

    /// <summary>Seconds in which the music grows silent when another snapshot takes over.</summary>
    public float audioSourceTransitionOutDuration;

    public Priority Priority => new(priority);

    /// <summary>Saves refer to it; it has nothing to save itself.</summary>
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;

    public int CompareTo(AudioMixerSnapshotState? other) => other is null ? 1 : Priority.CompareTo(other.Priority);

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
