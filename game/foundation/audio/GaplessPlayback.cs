using System;
using Engine;

/// <summary>
/// Plays an audio source's clips without gaps. While the source plays a clip, the next one is scheduled on a second source for the exact
/// end of the first. Then the two swap their roles, so that the owner's source is always the audible one.
/// </summary>
/// <param name="playNext">Schedules a clip for a time of the audio clock; 0 means now. Returns false if a more important clip is
/// playing.</param>
/// <param name="clipBegins">Called when the next clip starts.</param>
internal sealed class GaplessPlayback(ControlledAudioSource owner, Func<PrioritizedAudioClip?, double, bool> playNext,
    Action? clipBegins = null)
{
    /// <summary>Minimum time in seconds between scheduling a clip and its start, so that a slow frame doesn't cause a gap.</summary>
    private const double LeastLead = 0.1;

    // Tolerance for rounding errors when a clip's end is compared with the time of the next frame.
    private const double OneSample = 1.0 / Sound.Rate;

    private AudioSource? lastAudioSource;
    private PrioritizedAudioClip? refused;
    private double bufferDuration;
    private bool running;

    public bool IsPlaying => running || lastAudioSource is { IsPlaying: true };

    /// <summary>
    /// Turns off playing each clip on a separate copy of the source, because a sequence can't control such copies. Called before the owner
    /// is initialized.
    /// </summary>
    public void RefuseOneShots()
    {
        if (!owner.disconnectAudioSource) return;
        owner.Warning("ControlledAudioSequence does not support disconnected audio source.");
        owner.disconnectAudioSource = false;
    }

    /// <summary>Adds the second audio source, with the settings of the first, and returns it.</summary>
    public AudioSource CreateCopyAudioSource()
    {
        var first = owner.CachedAudioSource;
        if (owner.Get<IgnoreListenerPause>() is not null) first.IgnoreListenerPause = true;
        lastAudioSource = owner.Object.Add<AudioSource>();
        AudioUtility.CloneAudioSource(first, lastAudioSource);

        // The second source must never start by itself, but only as part of the sequence.
        lastAudioSource.PlayOnCreation = false;
        return lastAudioSource;
    }

    /// <summary>
    /// Starts the sequence with the given clip. If a more important clip is playing, the sequence starts after that clip has ended.
    /// </summary>
    public void Play(PrioritizedAudioClip? clip)
    {
        if (clip is null) return;
        refused = playNext(clip, 0.0) ? null : clip;
        running = true;
        owner.Enabled = true;
    }

    /// <summary>Returns the audio source for a clip that starts at the given time; 0 means now.</summary>
    public AudioSource SourceFor(double time) => time > 0.0 ? lastAudioSource! : owner.CachedAudioSource;

    /// <param name="time">Start time on the audio clock; 0 means now.</param>
    /// <param name="lead">Seconds before the end of this clip at which the following one is scheduled.</param>
    public bool Schedule(PrioritizedAudioClip? clip, double time, double lead)
    {
        if (clip is null || !owner.Register(clip)) return false;
        var source = SourceFor(time);
        lastAudioSource?.Stop();
        source.Stop();
        source.Clip = clip.clip;
        source.PlayAt(time);
        bufferDuration = lead;
        if (time == 0.0) clipBegins?.Invoke();
        return true;
    }

    /// <summary>Swaps the sources when the next clip has started, and schedules the clip after it. Called once per frame.</summary>
    public void Advance()
    {
        if (!running || lastAudioSource is null) return;
        if (!owner.CachedAudioSource.IsPlaying && lastAudioSource.IsPlaying)
        {
            (owner.CachedAudioSource, lastAudioSource) = (lastAudioSource, owner.CachedAudioSource);
            clipBegins?.Invoke();
        }

        Match(owner.CachedAudioSource, lastAudioSource);

        // If a frame took longer than the rest of the clip, nothing is playing, so the next clip starts immediately.
        var time = 0.0;
        if (lastAudioSource.IsPlaying || (owner.CachedAudioSource.IsPlaying && !IsEndNear(owner.CachedAudioSource, out time))) return;
        var next = refused ?? owner.ClipSequence.Get(owner.sequence);
        refused = playNext(next, time) ? null : next;
    }

    public void Stop()
    {
        running = false;
        refused = null;
        lastAudioSource?.Stop();
    }

    // Copies the settings of the audible source to the other one, so that changes apply to all clips of the sequence.
    private static void Match(AudioSource heard, AudioSource other)
    {
        other.Volume = heard.Volume;
        other.Pitch = heard.Pitch;
        other.Pan = heard.Pan;
        other.Mute = heard.Mute;
        other.SpatialBlend = heard.SpatialBlend;
    }

    /// <summary>
    /// Returns whether the next clip must be scheduled now, because the next frame may be too late. <paramref name="end"/> is the time at
    /// which the current clip ends.
    /// </summary>
    private bool IsEndNear(AudioSource source, out double end)
    {
        end = source.EndTime;
        var lead = Math.Max(bufferDuration, LeastLead + Sound.Latency);
        return end - DeprecatedAudioManager.DspTime <= lead + Time.UnscaledDelta + OneSample;
    }
}
