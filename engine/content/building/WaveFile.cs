using System;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Writes a sound that code has made as a WAV file of floats, which loses nothing.</summary>
internal static class WaveFile
{
    private const short FloatSamples = 3;

    public static byte[] Write(AudioClip clip)
    {
        var samples = new float[clip.FrameCount * clip.Channels];
        clip.Read(samples, 0);
        var size = samples.Length * sizeof(float);
        var stream = new MemoryStream(44 + size);
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write(FloatSamples);
        writer.Write((short)clip.Channels);
        writer.Write(clip.SampleRate);
        writer.Write(clip.SampleRate * clip.Channels * sizeof(float));
        writer.Write((short)(clip.Channels * sizeof(float)));
        writer.Write((short)(8 * sizeof(float)));
        writer.Write("data"u8);
        writer.Write(size);
        writer.Write(MemoryMarshal.AsBytes<float>(samples));
        return stream.ToArray();
    }
}
