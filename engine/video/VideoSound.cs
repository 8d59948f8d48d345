using System;
using System.Threading;

namespace Engine;

/// <summary>
/// A sound track of a video, synchronized with the frames. The decoder writes the sound into a ring buffer shortly before it is heard, and
/// the mixer plays this buffer as a loop.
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

    // The following methods are called by the decoder's thread.

    /// <summary>
    /// Reads more sound if less than half a second is buffered. Returns the number of audio frames for <see cref="Keep"/>.
    /// </summary>
    public int Fill(Film film)
    {
        var at = Volatile.Read(ref written);
        if (at - Volatile.Read(ref played) >= AheadSeconds * ring.SampleRate) return 0;
        var read = film.ReadSound(track, buffer);

        // After the end of the track, the buffer is filled with silence, because the mixer continues to play it.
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

    /// <summary>
    /// Allows the playback of the sound that <see cref="Fill"/> has read. Not called if the playback position has changed meanwhile.
    /// </summary>
    public void Keep(int frames) => Volatile.Write(ref written, written + frames);

    // Methods for the main thread.

    /// <summary>Clears the buffer and continues from another time.</summary>
    public void Restart(double time)
    {
        voice.Stop();
        start = time;
        Volatile.Write(ref written, 0);
        Volatile.Write(ref played, 0);
    }

    /// <summary>Synchronizes the sound with the current frame. Called every frame.</summary>
    public void Follow(double time, float loudness)
    {
        var now = (long)Math.Round((time - start) * ring.SampleRate);
        Volatile.Write(ref played, now);
        voice.Settings = new VoiceSettings(loudness, loudness, (double)ring.SampleRate / Sound.Rate, true, true, null, null);

        // Sound is only heard after everything that has already been mixed. It must therefore start at the position that the video will
        // have reached by then.
        var latency = Sound.Latency;
        var next = now + (long)(latency * ring.SampleRate);
        if (Volatile.Read(ref written) <= next || (voice.IsPlaying && Math.Abs(Drift(now)) <= MostDrift + latency)) return;
        if (!voice.IsPlaying) voice.Start(ring);
        voice.Seek((int)(next % ring.FrameCount));
    }

    /// <summary>Called every frame for a disabled track. The track is still read, so that it can be enabled at any time.</summary>
    public void Skip(double time)
    {
        voice.Stop();
        Volatile.Write(ref played, (long)((time - start) * ring.SampleRate));
    }

    public void Pause() => voice.Stop();

    /// <summary>Returns by how many seconds the sound is ahead of the frames; negative if behind.</summary>
    private double Drift(long now)
    {
        var difference = (voice.Position - now) % ring.FrameCount;
        if (difference > ring.FrameCount / 2) difference -= ring.FrameCount;
        if (difference < -ring.FrameCount / 2) difference += ring.FrameCount;
        return (double)difference / ring.SampleRate;
    }
}
