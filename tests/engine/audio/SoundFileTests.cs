/*
 * Checks AudioClip.Decode with Ogg, MP3 and WAV data, both intact and damaged. The compressed
 * tones are embedded in the test assembly and read by Load, while Wave builds small WAV files byte
 * by byte, so that the tests know the exact samples. Decoding must return these samples or throw
 * an InvalidDataException that states a reason.
 */
using System;
using System.Buffers.Binary;
using System.IO;
using System.Linq;
using Xunit;

namespace Engine.Tests;

public sealed class SoundFileTests
{
    [Theory]
    [InlineData("tone.ogg", 48_000, 12_000)]
    [InlineData("tone.mp3", 44_100, 12_000)]
    public void Compressed_sound_keeps_its_length_and_pitch(string file, int rate, int leastFrames)
    {
        var clip = AudioClip.Decode("tone", Load(file));
        Assert.Equal((rate, 1), (clip.SampleRate, clip.Channels));
        // Compressed formats may add padding at the ends, so up to 2,500 extra frames are
        // accepted.
        Assert.InRange(clip.FrameCount, leastFrames, leastFrames + 2500);

        // A tone of 440 Hz crosses zero 880 times per second.
        var samples = new float[rate / 10];
        clip.Read(samples, 4000);
        // A tenth of a second has 88 crossings. One more or less depends on where the section
        // begins.
        Assert.InRange(samples.Zip(samples.Skip(1)).Count(static pair => pair.First < 0f != pair.Second < 0f), 87, 89);
        Assert.InRange(samples.Max(), 0.1f, 0.15f);
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(16, false)]
    [InlineData(24, false)]
    [InlineData(32, false)]
    [InlineData(32, true)]
    public void WAV_files_of_every_sample_format_are_decoded_to_the_same_samples(int bits, bool isFloat)
    {
        var clip = AudioClip.Decode("wave", Wave(bits, isFloat, 0.5f, -0.5f, 0.25f, -1f));
        Assert.Equal((2, 2, 22_050), (clip.FrameCount, clip.Channels, clip.SampleRate));
        var samples = new float[6];
        clip.Read(samples, 0);
        // The clip has two frames and the buffer has room for three, so the rest is filled with
        // zeros.
        Assert.Equal([0.5f, -0.5f, 0.25f, -1f, 0f, 0f], samples);
        clip.Read(samples, 1);
        // Starts at the second frame. The buffer still holds the first result, so this also shows
        // that the unused end is overwritten.
        Assert.Equal([0.25f, -1f, 0f, 0f, 0f, 0f], samples);
    }

    [Fact]
    public void Damaged_sound_file_is_rejected_with_an_error_that_states_the_reason()
    {
        var ogg = Load("tone.ogg");
        var broken = ogg.ToArray();
        // Flips a single bit. Ogg pages have a checksum that reveals it.
        broken[3000] ^= 0x40;
        var wave = Wave(16, false, 0.5f, -0.5f);
        foreach (var (file, reason) in new (byte[], string)[]
        {
            (ogg[..^100], "incomplete"),
            (broken, "damaged"),
            (wave[..^1], "incomplete"),
            (wave[..36], "contains no sound"),
            ([.. "ID3 and then nothing of use"u8], "can't be decoded"),
            ([.. "FORM1234AIFF"u8], "\"aiff\""),
            ([], "unsupported format"),
        })
        {
            // The type "aiff" is passed for each file, yet the Ogg and WAV data get reasons of
            // their own, so the content is examined first.
            var error = Assert.Throws<InvalidDataException>(() => AudioClip.Decode("steps", file, "aiff"));
            Assert.Contains("The sound steps can't be decoded", error.Message, StringComparison.Ordinal);
            Assert.Contains(reason, error.Message, StringComparison.Ordinal);
            Assert.DoesNotContain('\n', error.Message);
        }
    }

    private static byte[] Load(string name)
    {
        using var stream = typeof(SoundFileTests).Assembly.GetManifestResourceStream(name)!;
        var bytes = new byte[stream.Length];
        // Stream.Read may return fewer bytes than requested; ReadExactly fills the array or
        // throws.
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>
    /// Builds a stereo WAV file with a header of 44 bytes. The RIFF size, the byte rate and the
    /// frame size stay zero, so the decoder has to manage without them. Samples must be at least -1
    /// and less than 1.
    /// </summary>
    private static byte[] Wave(int bits, bool isFloat, params float[] samples)
    {
        var size = samples.Length * bits / 8;
        var file = new byte[44 + size];
        "RIFF"u8.CopyTo(file);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        file[16] = 16;
        // In a WAV header, 1 stands for whole numbers and 3 for floating point.
        file[20] = (byte)(isFloat ? 3 : 1);
        file[22] = 2;
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), 22_050);
        file[34] = (byte)bits;
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), size);
        for (var i = 0; i < samples.Length; i++)
        {
            var at = file.AsSpan(44 + i * bits / 8);
            if (isFloat) BinaryPrimitives.WriteSingleLittleEndian(at, samples[i]);
            else if (bits == 8) at[0] = (byte)(samples[i] * 128 + 128);
            else
            {
                // Scales to 32 bits and keeps the upper ones. With 16 bits, 0.5 becomes 2^30 >> 16
                // = 16,384, stored as 00 40 with the low byte first.
                var whole = (int)((long)(samples[i] * 2147483648.0) >> (32 - bits));
                for (var part = 0; part < bits / 8; part++) at[part] = (byte)(whole >> (part * 8));
            }
        }

        return file;
    }
}
