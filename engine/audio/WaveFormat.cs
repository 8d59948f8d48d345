/*
 * Parses the format header of uncompressed audio and turns raw little-endian sample bytes into
 * floats. Read validates the header and yields an immutable value, whose width and float flag then
 * select the branch in Convert. Convert checks nothing itself, so it relies on a format that Read
 * accepted.
 */
using System;
using System.Buffers.Binary;
using System.IO;

namespace Engine;

/// <summary>The format of uncompressed samples in WAV and AVI files.</summary>
internal readonly record struct WaveFormat(int Channels, int SampleRate, int BitsPerSample, bool IsFloat)
{
    private const int Pcm = 1, Float = 3, Extensible = 0xFFFE;

    /// <summary>
    /// Stereo at 24 bits gives 2 * 24 / 8 = 6; the division is exact for the widths that Read
    /// accepts.
    /// </summary>
    public int BytesPerFrame => Channels * BitsPerSample / 8;

    public static WaveFormat Read(ReadOnlySpan<byte> chunk)
    {
        if (chunk.Length < 16) throw new InvalidDataException("the \"fmt \" chunk of the WAV file is shorter than 16 bytes");
        var tag = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
        // The extensible tag only points to the real one at byte 24. A chunk too short for that
        // keeps 0xFFFE and is rejected below.
        if (tag == Extensible && chunk.Length >= 26) tag = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
        var format = new WaveFormat(BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]), BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]),
            BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]), tag == Float);
        var isKnown = tag == Pcm ? format.BitsPerSample is 8 or 16 or 24 or 32 : tag == Float && format.BitsPerSample == 32;
        if (!isKnown) throw new InvalidDataException(
            $"unsupported WAV format {tag} with {format.BitsPerSample} bits; supported are 8 to 32 bits for PCM and 32 for float");
        // The rate is read as signed, so values from 2^31 up turn negative and fail here too.
        if (format.Channels == 0 || format.SampleRate <= 0) throw new InvalidDataException("its number of channels or sample rate is 0");
        return format;
    }

    /// <summary>Converts samples to floats from -1 to 1.</summary>
    public void Convert(ReadOnlySpan<byte> bytes, Span<float> samples)
    {
        // The length of samples sets the count, across all channels, so bytes must hold at least
        // that many samples.
        switch (BitsPerSample)
        {
            // 8-bit samples are unsigned with silence at 128: 0 becomes -1 and 255 becomes
            // 127/128.
            case 8:
                for (var i = 0; i < samples.Length; i++) samples[i] = (bytes[i] - 128) / 128f;
                break;
            case 16:
                for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes[(i * 2)..]) / 32768f;
                break;
            case 24:
                // The three bytes fill the top of an int, so that the sample's sign bit becomes
                // the int's: FF FF FF gives -256, or -1/2^23.
                for (var i = 0; i < samples.Length; i++)
                    samples[i] = (bytes[i * 3] << 8 | bytes[i * 3 + 1] << 16 | bytes[i * 3 + 2] << 24) / 2147483648f;
                break;
            // NaN and infinities become silence; finite values pass unchanged.
            case 32 when IsFloat:
                for (var i = 0; i < samples.Length; i++)
                    samples[i] = BinaryPrimitives.ReadSingleLittleEndian(bytes[(i * 4)..]) is var sample && float.IsFinite(sample)
                        ? sample : 0f;
                break;
            default:
                for (var i = 0; i < samples.Length; i++)
                    samples[i] = BinaryPrimitives.ReadInt32LittleEndian(bytes[(i * 4)..]) / 2147483648f;
                break;
        }
    }
}
