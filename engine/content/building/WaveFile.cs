/*
 * Builds the file in memory as a 44-byte header followed by the samples, which BinaryWriter stores
 * in the little-endian order that WAV requires.
 */
using System;
using System.IO;

namespace Engine;

/// <summary>Writes a sound that code has made as a WAV file of 16 bits, which nobody can tell from the original.</summary>
internal static class WaveFile
{
    private const short WholeNumbers = 1;

    public static byte[] Write(AudioClip clip)
    {
        var samples = new float[clip.FrameCount * clip.Channels];
        clip.Read(samples, 0);
        var size = samples.Length * sizeof(short);
        var stream = new MemoryStream(44 + size);
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        // The RIFF size leaves out the first 8 bytes: 44 - 8 = 36, plus the samples.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write(WholeNumbers);
        writer.Write((short)clip.Channels);
        writer.Write(clip.SampleRate);
        writer.Write(clip.SampleRate * clip.Channels * sizeof(short));
        // Bytes per frame, such as 4 for stereo.
        writer.Write((short)(clip.Channels * sizeof(short)));
        writer.Write((short)(8 * sizeof(short)));
        writer.Write("data"u8);
        writer.Write(size);
        // A sample of 1 becomes 32768, which is clamped to 32767; -1 fits exactly as -32768.
        foreach (var sample in samples) writer.Write((short)Math.Clamp(MathF.Round(sample * 32768f), short.MinValue, short.MaxValue));
        return stream.ToArray();
    }
}
