using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Saves the requested moods and their music with the level.</summary>
public sealed partial class DeprecatedAudioManager
{
    private const short NoSnapshot = (short)QuenbyCore.Identifiable.Identifier.Ignore;

    public static void WriteAudioMixerSnapshotState(AudioMixerSnapshotState? state, IWriter writer)
    {
        // If the mood can't be found by its identifier, null is written. Otherwise loading wouldn't find the mood either, and would misread
        // its music data as the values that follow.
        if (!ReferenceEquals(Find(state?.Identifier ?? NoSnapshot), state)) state = null;
        writer.Write(state?.Identifier ?? NoSnapshot);
        MusicOf(state)?.GetState(writer);
    }

    /// <summary>Reads a mood and restores its music. Returns null if there is none.</summary>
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

    // The list of playing clips isn't restored here. The audio sources are loaded earlier and have already registered their clips.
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

        // If the saved mood no longer exists, the length of its music data is unknown, so the following data can't be read.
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

        // Music that was fading out when the game was saved continues to fade out.
        delayedStopTime = DspTime + (lastAudioMixerSnapshotState?.audioSourceTransitionOutDuration ?? 0f);
        UpdateAudioMixer();

        // A save only contains the playing music if it belongs to the saved mood. Otherwise, the music is selected again.
        // Its source may have been fading out before the load; PlayMusic cancels that fade.
        if ((MusicOf(musicSnapshotState) is null ? FindMusic() : musicSnapshotState) is { } music) PlayMusic(music);
    }
}
