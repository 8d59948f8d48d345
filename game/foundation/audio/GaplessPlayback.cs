using System;
using Engine;

/// <summary>
/// Plays a source's clips back to back: while one is heard, the next one waits on a second source for the exact moment at
/// which the first one ends. Then the two change places, so that the owner's source is always the one that is heard.
/// </summary>
/// <param name="playNext">Schedules a clip for a time of the sound clock, 0 for now; false when the play gate refuses it.</param>
/// <param name="clipBegins">Another clip is heard now.</param>
internal sealed class GaplessPlayback(ControlledAudioSource owner, Func<PrioritizedAudioClip?, double, bool> playNext,
    Action? clipBegins = null)
{
    /// <summary>Seconds before a clip's end at which the next one is scheduled at the latest, so that a slow frame does no harm.</summary>
    private const double LeastLead = 0.1;

    // Of two frames that touch, the sums may differ by this much.
    private const double OneSample = 1.0 / Sound.Rate;

    private AudioSource? lastAudioSource;
    private PrioritizedAudioClip? refused;
    private double bufferDuration;
    private bool running;

    public bool IsPlaying => running || lastAudioSource is { IsPlaying: true };

    /// <summary>Before the owner is created: a play that rings on elsewhere has no place in a sequence.</summary>
    public void RefuseOneShots()
    {
        if (!owner.disconnectAudioSource) return;
        owner.Warning("ControlledAudioSequence does not support disconnected audio source.");
        owner.disconnectAudioSource = false;
    }

    /// <summary>Adds the second source, with every setting of the first.</summary>
    public AudioSource CreateCopyAudioSource()
    {
        var first = owner.CachedAudioSource;
        if (owner.Get<IgnoreListenerPause>() is not null) first.IgnoreListenerPause = true;
        lastAudioSource = owner.Object.Add<AudioSource>();
        AudioUtility.CloneAudioSource(first, lastAudioSource);

        // Only its owner starts it.
        lastAudioSource.PlayOnCreation = false;
        return lastAudioSource;
    }

    /// <summary>Begins with this clip: now, or as soon as the play gate lets it.</summary>
    public void Play(PrioritizedAudioClip? clip)
    {
        if (clip is null) return;
        refused = playNext(clip, 0.0) ? null : clip;
        running = true;
        owner.Enabled = true;
    }

    /// <summary>The source on which a clip for that time is played.</summary>
    public AudioSource SourceFor(double time) => time > 0.0 ? lastAudioSource! : owner.CachedAudioSource;

    /// <param name="clip">What is played next.</param>
    /// <param name="time">When, on the sound clock.</param>
    /// <param name="lead">How many seconds before its end the clip after it is scheduled.</param>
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

    /// <summary>Once a frame.</summary>
    public void Advance()
    {
        if (!running || lastAudioSource is null) return;
        if (!owner.CachedAudioSource.IsPlaying && lastAudioSource.IsPlaying)
        {
            (owner.CachedAudioSource, lastAudioSource) = (lastAudioSource, owner.CachedAudioSource);
            clipBegins?.Invoke();
        }

        Match(owner.CachedAudioSource, lastAudioSource);

        // After a frame that outlasted the clip nothing is heard: then the next one begins at once.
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

    // Whoever changes how the sequence sounds means all of its clips.
    private static void Match(AudioSource heard, AudioSource other)
    {
        other.Volume = heard.Volume;
        other.Pitch = heard.Pitch;
        other.Pan = heard.Pan;
        other.Mute = heard.Mute;
        other.SpatialBlend = heard.SpatialBlend;
    }

    /// <summary>Whether the next frame may be too late to schedule what follows, and when the clip ends.</summary>
    private bool IsEndNear(AudioSource source, out double end)
    {
        end = source.EndTime;
        var lead = Math.Max(bufferDuration, LeastLead + Sound.Latency);
        return end - DeprecatedAudioManager.DspTime <= lead + Time.UnscaledDelta + OneSample;
    }
}
