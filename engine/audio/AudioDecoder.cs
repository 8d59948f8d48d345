/*
 * Turns the bytes of a sound file into an AudioClip. Decode picks the format, from the extension
 * for the engine's own sound files and otherwise from the first bytes. WAV chunks are parsed here,
 * while NVorbis and NLayer decode Ogg Vorbis and MP3 through Collect, which gathers their samples
 * up to a limit. Failures other than a lack of memory reach the caller as an InvalidDataException.
 */
using System;
using System.Buffers.Binary;
using System.IO;
using System.Runtime.InteropServices;
using NLayer;
using NVorbis;

namespace Engine;

internal static class AudioDecoder
{
    /// <summary>Maximum number of samples. A longer file is damaged or malicious.</summary>
    private const long MostSamples = 1 << 29;

    public static AudioClip Decode(string name, ReadOnlyMemory<byte> file, string extension)
    {
        try
        {
            var start = file.Span;
            if (extension == SoundFile.Extension)
                return start.StartsWith("OggS"u8) ? VorbisFile.Read(name, file) : SoundFile.Read(name, file);
            // The length test has to come before the slice, which would throw on a file shorter
            // than 8 bytes.
            if (start.StartsWith("RIFF"u8) && start.Length >= 12 && start[8..].StartsWith("WAVE"u8)) return DecodeWave(name, start);
            if (start.StartsWith("OggS"u8)) return DecodeVorbis(name, file);
            if (IsMpeg(start)) return DecodeMpeg(name, file);
            throw new InvalidDataException(extension.Length > 0
                ? $"unsupported format \"{extension}\"; supported are WAV, Ogg Vorbis and MP3"
                : "unsupported format; supported are WAV, Ogg Vorbis and MP3");
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            // Adds the name and the final period, so messages thrown further down are fragments
            // without a period.
            throw new InvalidDataException($"The sound {name} can't be decoded: {error.Message}.", error);
        }
    }

    private static AudioClip DecodeWave(string name, ReadOnlySpan<byte> file)
    {
        WaveFormat? format = null;
        // Skips the 12 bytes of "RIFF", length and "WAVE". Each chunk then has an 8-byte header: a
        // 4-byte id and a 4-byte size.
        for (var at = 12; at + 8 <= file.Length;)
        {
            var id = file.Slice(at, 4);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            at += 8;
            var isData = id.SequenceEqual("data"u8);

            // Programs that write to a pipe can't fill in the length afterwards. The data then extends to the end of the file.
            if (isData && size is 0 or uint.MaxValue) size = (uint)(file.Length - at);
            // This also guarantees that the size fits into an int for the casts below.
            if (size > file.Length - at) throw new InvalidDataException("it is incomplete");
            var chunk = file.Slice(at, (int)size);
            if (id.SequenceEqual("fmt "u8)) format = WaveFormat.Read(chunk);
            if (isData)
            {
                if (format is not { } known) throw new InvalidDataException(
                    "the \"data\" chunk of the WAV file comes before its \"fmt \" chunk");
                // The integer division drops an incomplete last frame: 10 bytes at 4 bytes per
                // frame with 2 channels give 2 frames, or 4 samples.
                var samples = new float[chunk.Length / known.BytesPerFrame * known.Channels];
                known.Convert(chunk, samples);
                return new AudioClip(name, samples, known.Channels, known.SampleRate);
            }

            // Chunks are padded to an even length, so a chunk of 5 bytes advances by 6.
            at += (int)size + (int)(size & 1);
        }

        throw new InvalidDataException("it contains no sound");
    }

    private static AudioClip DecodeVorbis(string name, ReadOnlyMemory<byte> file)
    {
        OggPages.Check(file.Span);
        // Without clipping, peaks beyond -1 to 1 keep their decoded values.
        using var reader = new VorbisReader(Open(file), closeOnDispose: true) { ClipSamples = false };
        // TotalSamples counts per channel, while Collect counts interleaved samples, hence the
        // multiplication.
        return Collect(name, reader.ReadSamples, reader.Channels, reader.SampleRate, reader.TotalSamples * reader.Channels);
    }

    private static AudioClip DecodeMpeg(string name, ReadOnlyMemory<byte> file)
    {
        using var reader = new MpegFile(Open(file));
        // No length is promised here, so reading continues until the data ends or the limit is
        // reached.
        return Collect(name, reader.ReadSamples, reader.Channels, reader.SampleRate, long.MaxValue);
    }

    /// <summary>Reads samples into a growing buffer, because a damaged file can claim a much greater length than it has.</summary>
    private static AudioClip Collect(string name, Func<float[], int, int, int> read, int channels, int sampleRate, long promised)
    {
        var most = (int)Math.Min(promised, MostSamples);
        var samples = new float[Math.Min(most, 1 << 18)];
        var count = 0;
        // A file that ends before its promised length yields a shorter clip rather than an error.
        while (count < most && read(samples, count, samples.Length - count) is > 0 and var more)
        {
            count += more;
            // The capacity doubles up to the maximum: for 600,000 promised samples, it grows from
            // 262,144 to 524,288 and then to 600,000.
            if (count == samples.Length && count < most) Array.Resize(ref samples, (int)Math.Min(count * 2L, most));
        }

        if (count == 0) throw new InvalidDataException("it contains no sound");
        // Reading stops at the limit, so a count equal to it is treated as too long, even if the
        // sound ends exactly there.
        if (count == MostSamples) throw new InvalidDataException("it is too long");
        return new AudioClip(name, samples.AsSpan(0, count), channels, sampleRate);
    }

    /// <summary>Returns whether the file starts with an ID3 tag or with the 11 set bits of an MPEG frame header.</summary>
    private static bool IsMpeg(ReadOnlySpan<byte> start) =>
        start.StartsWith("ID3"u8) || (start.Length > 2 && start[0] == 0xFF && (start[1] & 0xE0) == 0xE0 && (start[1] & 0x06) != 0);

    /// <summary>
    /// If the memory is backed by an array, the stream reads that segment directly without a copy,
    /// so the array must not change during decoding.
    /// </summary>
    internal static MemoryStream Open(ReadOnlyMemory<byte> file) =>
        MemoryMarshal.TryGetArray(file, out var array)
            ? new MemoryStream(array.Array!, array.Offset, array.Count, writable: false)
            : new MemoryStream(file.ToArray(), writable: false);
}
