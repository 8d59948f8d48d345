using System;

namespace Engine;

/// <summary>A decoded sound. Its name equals that of its subtitle file.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Makes a clip from interleaved samples; may be called on any thread.</summary>
    public AudioClip(string name, ReadOnlySpan<float> interleaved, int channels, int sampleRate) => throw new NotImplementedException();

    /// <summary>How many moments of sound it holds; each has one sample a channel.</summary>
    public int FrameCount { get; }

    public int SampleRate { get; }
    public int Channels { get; }

    /// <summary>Seconds.</summary>
    public float Length => (float)((double)FrameCount / SampleRate);

    /// <summary>
    /// Decodes WAV, Ogg Vorbis or MP3; may be called on any thread. The extension only helps where the bytes do not tell.
    /// Anything else, and damaged data, throws <see cref="System.IO.InvalidDataException"/> with one clear line.
    /// </summary>
    public static AudioClip Decode(string name, ReadOnlyMemory<byte> file, string extension = "") => throw new NotImplementedException();

    /// <summary>Copies interleaved samples from a frame on into the buffer; zeros beyond the end.</summary>
    public void Read(Span<float> buffer, int fromFrame) => throw new NotImplementedException();
}
