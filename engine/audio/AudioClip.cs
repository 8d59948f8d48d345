using System;
using System.IO;

namespace Engine;

/// <summary>A decoded sound. Its name equals that of its subtitle file.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly float[][] channels = [];

    /// <summary>Makes a clip from interleaved samples; may be called on any thread.</summary>
    public AudioClip(string name, ReadOnlySpan<float> interleaved, int channels, int sampleRate)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(channels);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(sampleRate);
        Name = name;
        SampleRate = sampleRate;
        FrameCount = interleaved.Length / channels;
        this.channels = new float[channels][];
        for (var channel = 0; channel < channels; channel++)
        {
            var samples = this.channels[channel] = new float[FrameCount];
            for (int frame = 0, at = channel; frame < samples.Length; frame++, at += channels) samples[frame] = interleaved[at];
        }
    }

    /// <summary>A clip that is unpacked when it is played.</summary>
    internal AudioClip(string name, PackedSound packed)
    {
        Name = name;
        SampleRate = packed.SampleRate;
        FrameCount = packed.FrameCount;
        Packed = packed;
    }

    /// <summary>How many moments of sound it holds; each has one sample a channel.</summary>
    public int FrameCount { get; }

    public int SampleRate { get; }
    public int Channels => Packed?.Channels ?? channels.Length;

    /// <summary>Seconds.</summary>
    public float Length => (float)((double)FrameCount / SampleRate);

    internal PackedSound? Packed { get; }
    internal float[] Left => channels[0];
    internal float[] Right => channels[Math.Min(1, channels.Length - 1)];

    /// <summary>
    /// Decodes WAV, Ogg Vorbis, MP3 or what <see cref="Encode"/> has made; may be called on any thread. The extension only helps where the
    /// bytes do not tell. Anything else, and damaged data, throws <see cref="InvalidDataException"/> with one clear line.
    /// </summary>
    public static AudioClip Decode(string name, ReadOnlyMemory<byte> file, string extension = "") =>
        AudioDecoder.Decode(name, file, extension);

    /// <summary>Packs the sound into a file, which <see cref="Decode"/> reads with the extension ".sound"; what has come from
    /// such a file need not be packed again.</summary>
    public byte[] Encode() => Packed?.Write() ?? SoundFile.Write(this);

    /// <summary>Copies interleaved samples from a frame on into the buffer; zeros beyond the end.</summary>
    public void Read(Span<float> buffer, int fromFrame)
    {
        var count = Channels;
        Packed?.Open(fromFrame, buffer.Length / count);
        for (var at = 0; at < buffer.Length; at++)
        {
            var frame = fromFrame + (long)(at / count);
            buffer[at] = frame < 0 || frame >= FrameCount ? 0f : Packed?.Sample(at % count, (int)frame) ?? channels[at % count][frame];
        }
    }

    /// <summary>Makes sure that it can be heard from a frame on.</summary>
    internal void Open(int frame) => Packed?.Open(frame);

    internal Playback Begin() =>
        Packed is null ? new Playback { Left = Left, Right = Right, Frames = FrameCount }
            : new Playback { Packed = Packed, Frames = FrameCount };

    /// <summary>Stops everything that plays it.</summary>
    public override void Destroy()
    {
        base.Destroy();
        Sound.Silence(this);
    }
}
