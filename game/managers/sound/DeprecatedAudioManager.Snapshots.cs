using System;
using Engine;

/// <summary>The most important request that fits the moment sets the mixer and brings its music.</summary>
public sealed partial class DeprecatedAudioManager
{
    private readonly OrderedList<AudioMixerSnapshotState> audioMixerSnapshotStateQueue = [];
    private AudioMixerSnapshotState[] defaultSnapshots = [];
    private AudioMixerSnapshotState? currentAudioMixerSnapshotState;
    private AudioMixerSnapshotState? lastAudioMixerSnapshotState;

    /// <summary>Whose music is heard: the current snapshot's, or that of an earlier one which it left alone.</summary>
    private AudioMixerSnapshotState? musicSnapshotState;

    /// <summary>When the last snapshot's music stops, on the sound clock.</summary>
    private double delayedStopTime = double.PositiveInfinity;

    public static AudioManagerSnapshotState CurrentManagerSnapshotState =>
        CombatManager.InCombat ? AudioManagerSnapshotState.Action : AudioManagerSnapshotState.Idle;

    public AudioMixerSnapshotState? CurrentAudioMixerSnapshotState => currentAudioMixerSnapshotState.OrNull();
    public ControlledAudioSource? AudioSource => MusicOf(currentAudioMixerSnapshotState);
    public ControlledAudioSource? LastAudioSource => MusicOf(lastAudioMixerSnapshotState);

    /// <summary>Asks for a snapshot until it is removed; asking again counts as a new request.</summary>
    public void AddAudioMixerSnapshotState(AudioMixerSnapshotState? state)
    {
        if (state is null) return;
        audioMixerSnapshotStateQueue.Remove(state);
        audioMixerSnapshotStateQueue.Add(state);
        UpdateAudioMixer();
    }

    public void RemoveAudioMixerSnapshotState(AudioMixerSnapshotState? state)
    {
        if (state is null) return;
        while (audioMixerSnapshotStateQueue.Remove(state))
        {
        }

        UpdateAudioMixer();
    }

    private static ControlledAudioSource? MusicOf(AudioMixerSnapshotState? state) =>
        state is { useAudioSource: true } ? state.audioSource.OrNull() : null;

    private void AddDefaultSnapshots()
    {
        defaultSnapshots = defaultSnapshotHolder.OrNull()?.Defaults ?? [];
        foreach (var state in defaultSnapshots)
            if (state.Exists()) audioMixerSnapshotStateQueue.Add(state);
    }

    private void UpdateAudioMixer()
    {
        var now = CurrentManagerSnapshotState;
        foreach (var state in audioMixerSnapshotStateQueue)
        {
            if ((state.snapshotState & now) == 0) continue;
            TransitionTo(state);
            return;
        }
    }

    /// <param name="force">As after a load: at once, and also to where it is already.</param>
    private void TransitionTo(AudioMixerSnapshotState state, bool force = false)
    {
        var current = currentAudioMixerSnapshotState;
        if (!force && ReferenceEquals(state, current)) return;
        state.snapshot.OrNull()?.TransitionTo(force ? 0f : state.transitionDurationIn);

        // Without music of its own, and for the same moments, it leaves the music as it is.
        if (state.useAudioSource || state.snapshotState != (current?.snapshotState ?? 0)) ChangeMusic(state, current);
        currentAudioMixerSnapshotState = state;
    }

    private void ChangeMusic(AudioMixerSnapshotState state, AudioMixerSnapshotState? current)
    {
        var music = MusicOf(state);
        var old = MusicOf(musicSnapshotState);
        if (ReferenceEquals(music, old) && music?.IsPlaying != false) return;
        LastAudioSource?.Stop();
        if (ReferenceEquals(state, current))
        {
            lastAudioMixerSnapshotState = null;
            old?.Stop();
        }
        else
        {
            lastAudioMixerSnapshotState = old is null ? current : musicSnapshotState;
            delayedStopTime = DspTime + Math.Max(state.transitionDurationIn, lastAudioMixerSnapshotState?.audioSourceTransitionOutDuration
                ?? float.NegativeInfinity);
        }

        PlayMusic(state);
    }

    private void PlayMusic(AudioMixerSnapshotState state)
    {
        musicSnapshotState = state;
        if (MusicOf(state) is not { } music) return;

        // It may have been left half faded.
        if (ReferenceEquals(music, LastAudioSource)) lastAudioMixerSnapshotState = null;
        music.Volume = 1f;
        if (!music.IsPlaying) music.Play(0);
    }

    /// <summary>The request whose music is heard when all of them have been made: the first with its own,
    /// unless one above it asks for silence.</summary>
    private AudioMixerSnapshotState? FindMusic()
    {
        var now = CurrentManagerSnapshotState;
        AudioMixerSnapshotState? above = null;
        foreach (var state in audioMixerSnapshotStateQueue)
        {
            if ((state.snapshotState & now) == 0) continue;
            if (above is not null && above.snapshotState != state.snapshotState) return null;
            if (state.useAudioSource) return state;
            above = state;
        }

        return null;
    }

    /// <summary>The last snapshot's music grows silent towards the moment at which it stops.</summary>
    private void FadeLastMusic()
    {
        var now = DspTime;
        if (LastAudioSource is { } music)
            music.Volume = 1f - SafeInverseLerp(delayedStopTime - lastAudioMixerSnapshotState!.audioSourceTransitionOutDuration,
                delayedStopTime, now);
        if (now <= delayedStopTime) return;
        LastAudioSource?.Stop();
        delayedStopTime = double.PositiveInfinity;
    }

    private static float SafeInverseLerp(double from, double to, double value)
    {
        if (value >= to) return 1f;
        return value < from || from == to ? 0f : (float)((value - from) / (to - from));
    }
}
