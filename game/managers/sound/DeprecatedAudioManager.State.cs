using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>The requested snapshots and their music are saved with the level.</summary>
public sealed partial class DeprecatedAudioManager
{
    private const short NoSnapshot = (short)QuenbyCore.Identifiable.Identifier.Ignore;

    public static void WriteAudioMixerSnapshotState(AudioMixerSnapshotState? state, IWriter writer)
    {
        // What cannot be found again is as good as none; its music would stand in the way of what follows.
        if (!ReferenceEquals(Find(state?.Identifier ?? NoSnapshot), state)) state = null;
        writer.Write(state?.Identifier ?? NoSnapshot);
        MusicOf(state)?.GetState(writer);
    }

    /// <summary>The snapshot, whose music is then as it was, or nothing.</summary>
    public static AudioMixerSnapshotState? ReadAudioMixerSnapshotState(IReader reader) => Read(reader, out _);

    public override void GetState(IWriter writer)
    {
        var count = 0;
        foreach (var state in audioMixerSnapshotStateQueue)
            if (IsSaved(state)) count++;
        count = Math.Min(count, byte.MaxValue);
        writer.Write((byte)count);
        foreach (var state in audioMixerSnapshotStateQueue)
            if (IsSaved(state) && count-- > 0) writer.Write(state.Identifier);
        WriteAudioMixerSnapshotState(CurrentAudioMixerSnapshotState, writer);
        WriteAudioMixerSnapshotState(lastAudioMixerSnapshotState.OrNull(), writer);
    }

    // Which clips are heard stays as it is: the sources have been loaded before and have said so themselves.
    public override void SetState(IReader reader)
    {
        audioMixerSnapshotStateQueue.Clear();
        AddDefaultSnapshots();
        for (int count = reader.ReadByte(); count > 0 && reader.HasMore(); count--)
        {
            if (Find(reader.ReadInt16()) is { } state) audioMixerSnapshotStateQueue.Add(state);
            else Log.ErrorNoContext("Unable to read snapshot state");
        }

        MusicOf(musicSnapshotState)?.Stop();
        LastAudioSource?.Stop();
        currentAudioMixerSnapshotState = Read(reader, out var isKnown) ?? currentAudioMixerSnapshotState;
        musicSnapshotState = AudioSource is null ? null : currentAudioMixerSnapshotState;

        // Nobody knows whether music of a snapshot that is gone follows here: what comes after it cannot be read.
        if (isKnown) lastAudioMixerSnapshotState = Read(reader, out _) ?? lastAudioMixerSnapshotState;
        if (SceneManager.IsChangingScene) SceneManager.OnLevelFadeIn += ActivateLoadedState;
        else ActivateLoadedState();
    }

    private static AudioMixerSnapshotState? Find(short identifier) => IdentifiableManager.Get<AudioMixerSnapshotState>(identifier).OrNull();

    private static AudioMixerSnapshotState? Read(IReader reader, out bool isKnown)
    {
        var identifier = reader.ReadInt16();
        var state = Find(identifier);
        isKnown = state is not null || identifier == NoSnapshot;
        MusicOf(state)?.SetState(reader);
        return state;
    }

    private bool IsSaved(AudioMixerSnapshotState state) =>
        state.Exists() && !state.IgnoreIdentifier() && Array.IndexOf(defaultSnapshots, state) < 0;

    private void ActivateLoadedState()
    {
        SceneManager.OnLevelFadeIn -= ActivateLoadedState;
        if (CurrentAudioMixerSnapshotState is { } state) TransitionTo(state, force: true);

        // Music that was fading away when the game was saved goes on doing so.
        delayedStopTime = DspTime + (lastAudioMixerSnapshotState?.audioSourceTransitionOutDuration ?? 0f);
        UpdateAudioMixer();

        // A snapshot without music of its own was saved without the music that it had left alone.
        if (MusicOf(musicSnapshotState) is null && FindMusic() is { } music) PlayMusic(music);
    }
}
