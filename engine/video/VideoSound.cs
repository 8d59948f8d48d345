using System;
using System.Threading;

namespace Engine;

/// <summary>
/// One sound track of a film: the decoder writes it a little ahead into a ring, which the mixer plays round and round.
/// The sound follows the pictures.
/// </summary>
internal sealed class VideoSound
{
    private const double RingSeconds = 2.0, AheadSeconds = 0.5, MostDrift = 0.05;
    private readonly int track;
    private readonly AudioClip ring;
    private readonly Voice voice = new();
    private readonly float[] buffer;
    private long written;
    private long played;
    private double start;

    public VideoSound(int track, int channels, int sampleRate)
    {
        this.track = track;
        ring = new AudioClip("Film", new float[(int)(sampleRate * RingSeconds) * channels], channels, sampleRate);
        buffer = new float[sampleRate / 20 * channels];
    }

    // For the decoder's thread.

    /// <summary>Reads on when less than half a second lies ready; answers how many frames there are to <see cref="Keep"/>.</summary>
    public int Fill(Film film)
    {
        var at = Volatile.Read(ref written);
        if (at - Volatile.Read(ref played) >= AheadSeconds * ring.SampleRate) return 0;
        var read = film.ReadSound(track, buffer);

        // After its end the ring goes on turning: what is old there must fall silent.
        if (read == 0)
        {
            Array.Clear(buffer);
            read = buffer.Length;
        }

        var frames = read / ring.Channels;
        for (var i = 0; i < frames; i++)
        {
            var place = (int)((at + i) % ring.FrameCount);
            ring.Left[place] = buffer[i * ring.Channels];
            if (ring.Channels > 1) ring.Right[place] = buffer[i * ring.Channels + 1];
        }

        return frames;
    }

    /// <summary>What was read counts, unless the film has been moved meanwhile.</summary>
    public void Keep(int frames) => Volatile.Write(ref written, written + frames);

    // For the main thread.

    /// <summary>From here on the ring begins with another time of the film.</summary>
    public void Restart(double time)
    {
        voice.Stop();
        start = time;
        Volatile.Write(ref written, 0);
        Volatile.Write(ref played, 0);
    }

    /// <summary>Each frame: keeps the sound beside the picture.</summary>
    public void Follow(double time, float loudness)
    {
        var now = (long)Math.Round((time - start) * ring.SampleRate);
        Volatile.Write(ref played, now);
        voice.Settings = new VoiceSettings(loudness, loudness, (double)ring.SampleRate / Sound.Rate, true, true, null, null);

        // What starts now is heard only after all that has been mixed already.
        var latency = Sound.Latency;
        var next = now + (long)(latency * ring.SampleRate);
        if (Volatile.Read(ref written) <= next || (voice.IsPlaying && Math.Abs(Drift(now)) <= MostDrift + latency)) return;
        if (!voice.IsPlaying) voice.Start(ring);
        voice.Seek((int)(next % ring.FrameCount));
    }

    /// <summary>Each frame of a track that is switched off: it is read on, so that it can join in at any time.</summary>
    public void Skip(double time)
    {
        voice.Stop();
        Volatile.Write(ref played, (long)((time - start) * ring.SampleRate));
    }

    public void Pause() => voice.Stop();

    /// <summary>By how many seconds the sound is ahead of the picture, the short way round the ring.</summary>
    private double Drift(long now)
    {
        var difference = (voice.Position - now) % ring.FrameCount;
        if (difference > ring.FrameCount / 2) difference -= ring.FrameCount;
        if (difference < -ring.FrameCount / 2) difference += ring.FrameCount;
        return (double)difference / ring.SampleRate;
    }
}
