using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Plays the stems of a piece. The drums lead: the others are always where they are, and each joins and leaves as it is told.
/// </summary>
public sealed class Band : Component
{
    /// <summary>The drums. Moods and saves deal with this source alone.</summary>
    public SubtitledAudioSource leader = null!;

    /// <summary>The other stems in their order.</summary>
    public AudioSource[] others = [];

    /// <summary>How loud each of the others is to be, beside the leader.</summary>
    public float[] volumes = [1f, 1f, 1f];

    /// <summary>Seconds in which a stem comes and goes.</summary>
    public float fade = 1.5f;

    /// <summary>Who takes a rest in each round, over and over; with <see cref="Stem.Drums"/> all play. So a piece stays fresh for an hour.</summary>
    public Stem[] rests = [];

    private float[] heard = [];
    private int round;
    private int latest;

    /// <summary>Where the music is, in seconds; things that dance ask this.</summary>
    public float PlaybackTime => leader.CachedAudioSource.PlaybackTime;

    /// <summary>Lets a stem join (1) or leave (0); the drums always play.</summary>
    public void Let(Stem stem, float volume) => volumes[(int)stem - 1] = volume;

    protected override void OnStart() => heard = [.. volumes];

    protected override void OnAfterFrame()
    {
        var drums = leader.CachedAudioSource;
        var resting = Resting(drums);
        for (var i = 0; i < others.Length; i++)
        {
            var wanted = (int)resting == i + 1 ? 0f : volumes[i];
            heard[i] += Math.Clamp(wanted - heard[i], -Time.Delta / fade, Time.Delta / fade);
            others[i].Volume = drums.Volume * heard[i];
        }
    }

    /// <summary>The next round counts a little before it begins: so whoever comes back has the upbeat, too.</summary>
    private Stem Resting(AudioSource drums)
    {
        if (rests.Length == 0 || drums.Clip is not { } clip) return Stem.Drums;
        var ahead = (drums.SamplePosition + (int)(fade * clip.SampleRate)) % clip.FrameCount;
        if (ahead < latest) round++;
        latest = ahead;
        return rests[round % rests.Length];
    }
}
