using System;
using Engine;

/// <summary>Selects the mood with the highest priority for the current situation, and applies its mixer settings and music.</summary>
public sealed partial class DeprecatedAudioManager
{
    private readonly OrderedList<AudioMixerSnapshotState> audioMixerSnapshotStateQueue = [];
    private AudioMixerSnapshotState[] defaultSnapshots = [];
    private AudioMixerSnapshotState? currentAudioMixerSnapshotState;
    private AudioMixerSnapshotState? lastAudioMixerSnapshotState;

    /// <summary>The mood whose music is playing. If the current mood doesn't change the music, this is an earlier mood.</summary>
    private AudioMixerSnapshotState? musicSnapshotState;

    /// <summary>The time on the audio clock at which the previous mood's music stops.</summary>
    private double delayedStopTime = double.PositiveInfinity;

    public static AudioManagerSnapshotState CurrentManagerSnapshotState =>
        CombatManager.InCombat ? AudioManagerSnapshotState.Action : AudioManagerSnapshotState.Idle;

    public AudioMixerSnapshotState? CurrentAudioMixerSnapshotState => currentAudioMixerSnapshotState.OrNull();
    public ControlledAudioSource? AudioSource => MusicOf(currentAudioMixerSnapshotState);
    public ControlledAudioSource? LastAudioSource => MusicOf(lastAudioMixerSnapshotState);

    /// <summary>Requests a mood until the request is removed. Requesting the same mood again makes it the latest request.</summary>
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

    /// <param name="force">Whether to apply the mood without a transition, even if already active. Used after loading a save.</param>
    private void TransitionTo(AudioMixerSnapshotState state, bool force = false)
    {
        var current = currentAudioMixerSnapshotState;
        if (!force && ReferenceEquals(state, current)) return;
        state.snapshot.OrNull()?.TransitionTo(force ? 0f : state.transitionDurationIn);

        // A mood without its own music keeps the current music, unless it applies to other situations than the previous mood.
        if (state.useAudioSource) ChangeMusic(state, current);
        else if (state.snapshotState != (current?.snapshotState ?? 0)) ChangeMusic(FindMusic() ?? state, current);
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

        // If this music was still fading out, the fade-out is cancelled and the full volume is restored.
        if (ReferenceEquals(music, LastAudioSource)) lastAudioMixerSnapshotState = null;
        music.Volume = 1f;
        if (!music.IsPlaying) music.Play(0);
    }

    /// <summary>
    /// Returns the mood whose music should play, or null for silence. This is the first requested mood that has music, unless a mood with a
    /// higher priority requires silence.
    /// </summary>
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

    /// <summary>Fades out the previous mood's music until it stops.</summary>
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
