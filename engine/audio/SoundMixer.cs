using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using System.Threading;

namespace Engine;

/// <summary>
/// Mixes all voices into stereo on the output's thread. The main thread only passes changes and reads copies of the state, so that the lock
/// is held only briefly.
/// </summary>
internal sealed class SoundMixer
{
    public const int Block = 512;

    private readonly Lock exchange = new();
    private readonly float[] left = new float[Block];
    private readonly float[] right = new float[Block];
    private readonly float[] filteredLeft = new float[Block];
    private readonly float[] filteredRight = new float[Block];
    private float[] filtered = [];
    private readonly List<MixedVoice> voices = new(256);
    private readonly List<MixedVoice> withNews = new(256);
    private readonly List<GroupLevel> levels = new(32);

    // The previous playback of voices that were stopped or moved to another position in their clip. It fades out within one block.
    private readonly List<(Playback Playback, Vector2 Volume)> tails = new(256);

    // The main thread adds changes to the first list of each pair. The mixing thread swaps the two lists and then processes the second one.
    private List<VoiceChange> voiceChanges = new(256), takenVoices = new(256);
    private List<GroupChange> groupChanges = new(64), takenGroups = new(64);
    private readonly List<GroupLevel> newLevels = new(32);
    private AudioFilter[]? newListenerFilters, listenerFilters;
    private bool pauseAsked;
    private bool isPaused;
    private long mixedFrames;
    private long patience;
    private bool stoodStill;

    /// <summary>The number of audio frames mixed so far.</summary>
    public long MixedFrames => Volatile.Read(ref mixedFrames);

    /// <summary>Whether the sound must stop, because the game hasn't started a new frame for too long.</summary>
    public bool IsOutOfPatience => MixedFrames >= Volatile.Read(ref patience);

    // Methods for the main thread.

    /// <summary>Called at the start of each game frame. Allows the sound to continue for the maximum duration of a frame.</summary>
    public void GoOn() => Volatile.Write(ref patience, MixedFrames + (long)(FrameClock.LongestFrame * Sound.Rate));

    public void HandOver(List<VoiceChange> voicesChanged, List<GroupChange> groupsChanged, List<GroupLevel> levelsAdded,
        AudioFilter[]? ofListener, bool pause)
    {
        lock (exchange)
        {
            voiceChanges.AddRange(voicesChanged);
            groupChanges.AddRange(groupsChanged);
            newLevels.AddRange(levelsAdded);
            newListenerFilters = ofListener;
            pauseAsked = pause;
        }
    }

    /// <summary>Reads the playback reports of all given voices for the same audio frame, so that their positions match.</summary>
    public void ReadReports(List<Voice> ofVoices, long frame)
    {
        lock (exchange)
        {
            foreach (var voice in ofVoices) (voice.Report, voice.Ahead) = (voice.Mixed.ReportAt(frame), voice.Mixed.LastReport);
        }
    }

    // The following methods are called by the mixing thread.

    /// <summary>
    /// Renders sound for a device, unless the game is stuck. The music then pauses, so that enemies that attack to its beat stay in sync.
    /// </summary>
    public bool TryRender(Span<float> stereo)
    {
        if (IsOutOfPatience)
        {
            stoodStill = true;
            return false;
        }

        Render(stereo);
        if (stoodStill) Fade(stereo, 0f, 1f);
        stoodStill = false;
        if (IsOutOfPatience) Fade(stereo, 1f, 0f);
        return true;
    }

    /// <summary>Fills the buffer with interleaved stereo samples.</summary>
    public void Render(Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            var count = Math.Min(Block, stereo.Length / 2);
            RenderBlock(stereo[..(count * 2)], count);
            stereo = stereo[(count * 2)..];
        }
    }

    private static void Fade(Span<float> stereo, float from, float to)
    {
        for (var i = 0; i < stereo.Length; i++) stereo[i] *= from + (to - from) * i / stereo.Length;
    }

    private void RenderBlock(Span<float> stereo, int count)
    {
        TakeChanges();
        foreach (var level in levels) level.Advance(mixedFrames + count);
        Span<float> l = left.AsSpan(0, count), r = right.AsSpan(0, count);
        l.Clear();
        r.Clear();
        foreach (var voice in voices)
            if (voice.Settings.Leader is null && !TrySkip(voice, count)) Mix(voice, l, r);
        foreach (var voice in voices)
            if (voice.Settings.Leader is not null) Follow(voice, l, r);
        foreach (ref var tail in CollectionsMarshal.AsSpan(tails)) tail.Playback.Mix(l, r, tail.Volume, Vector2.Zero);
        tails.Clear();
        if (listenerFilters is not null) Filter(listenerFilters, l, r);
        Limiter.Bend(l);
        Limiter.Bend(r);
        var pairs = MemoryMarshal.Cast<float, Vector2>(stereo);
        for (var i = 0; i < pairs.Length; i++) pairs[i] = new Vector2(l[i], r[i]);

        lock (exchange)
            foreach (var voice in withNews) voice.KeepNews();
        if (withNews.Count > 0) voices.RemoveAll(static voice => !voice.IsActive);
        withNews.Clear();
        Volatile.Write(ref mixedFrames, mixedFrames + count);
    }

    private void TakeChanges()
    {
        lock (exchange)
        {
            (voiceChanges, takenVoices) = (takenVoices, voiceChanges);
            (groupChanges, takenGroups) = (takenGroups, groupChanges);
            levels.AddRange(newLevels);
            newLevels.Clear();
            listenerFilters = newListenerFilters;
            isPaused = pauseAsked;
        }

        foreach (ref readonly var change in CollectionsMarshal.AsSpan(takenGroups)) change.Level.Apply(in change, mixedFrames);
        foreach (ref readonly var change in CollectionsMarshal.AsSpan(takenVoices)) Apply(in change);
        takenGroups.Clear();
        takenVoices.Clear();
    }

    private void Apply(in VoiceChange change)
    {
        var voice = change.Voice;
        var jumps = change.Order == VoiceOrder.Seek && IsMoving(voice);
        if (change.Order != VoiceOrder.None)
        {
            FadeOut(voice);
            voice.Number = change.Number;
        }

        if ((change.Order & VoiceOrder.Stop) != 0)
        {
            voice.IsActive = voice.IsWaiting = false;
            voices.Remove(voice);
            return;
        }

        if ((change.Order & VoiceOrder.Start) != 0)
        {
            var clip = change.Clip!;
            voice.Playback = clip.Begin();
            voice.StartFrame = Math.Max(change.Frame, mixedFrames);
            voice.IsWaiting = true;
        }

        if (!voice.IsActive)
        {
            // A change without a command only contains new settings, which don't matter for a voice that has ended. A command, such as a
            // seek, starts the voice again.
            if (change.Order == VoiceOrder.None) return;
            voice.IsActive = true;
            voices.Add(voice);
        }

        voice.IsForeseen = voice.IsQuiet = false;
        if (change.Order != VoiceOrder.None) voice.Playback.Position = change.Position;
        voice.Settings = change.Settings;
        voice.Playback.Step = change.Settings.Step;
        voice.Playback.Loop = change.Settings.Loop && voice.Playback.Frames > 0;
        if (change.Order != VoiceOrder.None) voice.Volume = VolumeOf(voice);
        if (!jumps) return;

        // The new position was valid when the seek command was given, so the clip is advanced by the time since then. The sound fades from
        // the old position to the new one.
        voice.Playback.TrySkip((int)(mixedFrames - change.Frame));
        voice.Volume = Vector2.Zero;
    }

    /// <summary>Advances a silent voice without mixing. Returns false if it has to be mixed.</summary>
    private bool TrySkip(MixedVoice voice, int count)
    {
        if (isPaused || !voice.IsQuiet) return false;
        Mark(voice, mixedFrames, count);
        return voice.Playback.TrySkip(count);
    }

    /// <summary>Stores the voice's position in this block, for other voices in sync with it.</summary>
    private void Mark(MixedVoice voice, long frame, int count)
    {
        (voice.HeardBlock, voice.HeardPosition) = (mixedFrames, voice.Playback.Position);
        (voice.HeardOffset, voice.HeardFrames) = ((int)(frame - mixedFrames), count);
    }

    private void Mix(MixedVoice voice, Span<float> l, Span<float> r)
    {
        var isHeld = isPaused && !voice.Settings.IgnoresPause;
        if (isHeld != voice.IsHeld)
        {
            if (isHeld) FadeOut(voice);
            voice.IsHeld = isHeld;
            voice.IsForeseen = voice.IsQuiet = false;
        }

        var frame = mixedFrames;
        if (isHeld)
        {
            // A pause delays scheduled starts. Otherwise, the sounds of a sequence would overlap.
            if (voice.IsWaiting) voice.StartFrame += l.Length;
            voice.Volume = Vector2.Zero;
        }
        else if (voice.IsWaiting && voice.StartFrame < frame + l.Length)
        {
            var wait = (int)(voice.StartFrame - frame);
            l = l[wait..];
            r = r[wait..];
            frame = voice.StartFrame;
            voice.IsWaiting = voice.IsForeseen = false;
            voice.Volume = VolumeOf(voice);
        }

        if (!voice.IsForeseen) Tell(voice, voice.ReportFrom(frame, isMoving: !isHeld && !voice.IsWaiting));
        if (!isHeld && !voice.IsWaiting) Play(voice, l, r, frame);
    }

    private void Play(MixedVoice voice, Span<float> l, Span<float> r, long frame)
    {
        ref var playback = ref voice.Playback;
        Mark(voice, frame, l.Length);
        var level = voice.Settings.Level;
        var volume = VolumeOf(voice);
        Vector2 from = voice.Volume * (level?.From ?? 1f), to = volume * (level?.To ?? 1f);
        var filters = voice.Settings.Filters;
        voice.IsQuiet = filters is null && IsSilent(volume) && IsSilent(voice.Volume);
        voice.Volume = volume;
        if (filters is null && IsSilent(from) && IsSilent(to) && playback.TrySkip(l.Length)) return;
        var passed = filters is null ? playback.Mix(l, r, from, to) : MixFiltered(ref playback, filters, l, r, from, to);
        if (passed == l.Length && (playback.Loop || playback.Position < playback.Frames)) return;
        voice.IsActive = false;
        Tell(voice, new VoiceReport(frame + passed, voice.Number, false, 0.0, 0.0, 0));
    }

    /// <summary>
    /// Plays a voice at exactly the position at which its leader, another voice, was played in this block, so that the two never drift
    /// apart.
    /// </summary>
    private void Follow(MixedVoice voice, Span<float> l, Span<float> r)
    {
        var leader = voice.Settings.Leader!;
        ref var playback = ref voice.Playback;
        var isHeard = leader.HeardBlock == mixedFrames;
        if (voice.IsWaiting && isHeard)
        {
            voice.IsWaiting = false;
            voice.Volume = VolumeOf(voice);
        }
        else if (!isHeard || playback.Position != leader.HeardPosition)
        {
            FadeOut(voice);
            voice.Volume = Vector2.Zero;
        }

        if (!isHeard) return;
        playback.Position = leader.HeardPosition;
        playback.Step = leader.Playback.Step;
        playback.Loop = leader.Playback.Loop && playback.Frames > 0;
        l = l.Slice(leader.HeardOffset, leader.HeardFrames);
        r = r.Slice(leader.HeardOffset, leader.HeardFrames);
        var level = voice.Settings.Level;
        var volume = VolumeOf(voice);
        Vector2 from = voice.Volume * (level?.From ?? 1f), to = volume * (level?.To ?? 1f);
        voice.Volume = volume;
        if (voice.Settings.Filters is { } filters) MixFiltered(ref playback, filters, l, r, from, to);
        else if (!IsSilent(from) || !IsSilent(to) || !playback.TrySkip(l.Length)) playback.Mix(l, r, from, to);
    }

    private void Tell(MixedVoice voice, in VoiceReport report)
    {
        voice.News = report;
        voice.IsForeseen = true;
        withNews.Add(voice);
    }

    private int MixFiltered(ref Playback playback, AudioFilter[] filters, Span<float> l, Span<float> r, Vector2 from, Vector2 to)
    {
        Span<float> ownLeft = filteredLeft.AsSpan(0, l.Length), ownRight = filteredRight.AsSpan(0, r.Length);
        ownLeft.Clear();
        ownRight.Clear();
        var passed = playback.Mix(ownLeft, ownRight, from, to);
        Filter(filters, ownLeft, ownRight);
        for (var i = 0; i < l.Length; i++)
        {
            l[i] += ownLeft[i];
            r[i] += ownRight[i];
        }

        return passed;
    }

    private void Filter(AudioFilter[] filters, Span<float> l, Span<float> r)
    {
        // Filters expect an array with exactly the length of the block. The length changes only in tests.
        if (filtered.Length != l.Length * 2) filtered = new float[l.Length * 2];
        for (var i = 0; i < l.Length; i++) (filtered[i * 2], filtered[i * 2 + 1]) = (l[i], r[i]);
        AudioFilter.Run(filters, filtered);
        for (var i = 0; i < l.Length; i++) (l[i], r[i]) = (filtered[i * 2], filtered[i * 2 + 1]);
    }

    private void FadeOut(MixedVoice voice)
    {
        if (!IsMoving(voice)) return;
        var volume = voice.Volume * (voice.Settings.Level?.To ?? 1f);
        if (!IsSilent(volume)) tails.Add((voice.Playback, volume));
    }

    private static bool IsMoving(MixedVoice voice) => voice is { IsActive: true, IsWaiting: false, IsHeld: false };

    /// <summary>Returns the volume of a voice; 0 if its playback speed is 0.</summary>
    private static Vector2 VolumeOf(MixedVoice voice) =>
        voice.Playback.Step > 0.0 ? new Vector2(voice.Settings.Left, voice.Settings.Right) : Vector2.Zero;
    private static bool IsSilent(Vector2 volume) => volume.x == 0f && volume.y == 0f;
}
