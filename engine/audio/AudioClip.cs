using System;
using System.IO;

namespace Engine;

/// <summary>A sound that can be played. Its subtitle file has the same name.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly float[][] channels = [];

    /// <summary>Creates a clip from interleaved samples. Can be called on any thread.</summary>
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

    /// <summary>Creates a clip whose samples are decompressed during playback.</summary>
    internal AudioClip(string name, PackedSound packed)
    {
        Name = name;
        SampleRate = packed.SampleRate;
        FrameCount = packed.FrameCount;
        Packed = packed;
    }

    /// <summary>Number of audio frames; each frame has one sample per channel.</summary>
    public int FrameCount { get; }

    public int SampleRate { get; }
    public int Channels => Packed?.Channels ?? channels.Length;

    /// <summary>Length in seconds.</summary>
    public float Length => (float)((double)FrameCount / SampleRate);

    internal PackedSound? Packed { get; }
    internal float[] Left => channels[0];
    internal float[] Right => channels[Math.Min(1, channels.Length - 1)];

    /// <summary>
    /// Decodes WAV, Ogg Vorbis, MP3 or the format of <see cref="Encode"/>. Can be called on any thread. The extension is only used if the
    /// content doesn't identify the format. Throws an <see cref="InvalidDataException"/> with a one-line message for other formats and
    /// damaged files.
    /// </summary>
    public static AudioClip Decode(string name, ReadOnlyMemory<byte> file, string extension = "") =>
        AudioDecoder.Decode(name, file, extension);

    /// <summary>
    /// Compresses the sound into a file that <see cref="Decode"/> reads with the extension ".sound". If the clip was loaded from such a
    /// file, the compressed data is reused.
    /// </summary>
    public byte[] Encode() => Packed?.Write() ?? SoundFile.Write(this);

    /// <summary>
    /// Copies interleaved samples, starting at the given frame. Beyond the end of the clip, the buffer is filled with zeros.
    /// </summary>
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

    /// <summary>Prepares playback from the given frame, if the clip is compressed.</summary>
    internal void Open(int frame) => Packed?.Open(frame);

    internal Playback Begin() =>
        Packed is null ? new Playback { Left = Left, Right = Right, Frames = FrameCount }
            : new Playback { Packed = Packed, Frames = FrameCount };

    /// <summary>Also stops all sources that play the clip.</summary>
    public override void Destroy()
    {
        base.Destroy();
        Sound.Silence(this);
    }
}
