using System;
using System.IO;
using System.IO.Compression;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// A sound that code has made, as it is. The file holds how the wave bends instead of where it is: those are small numbers,
/// which pack to less than half. Every second of sound is packed by itself.
/// </summary>
internal sealed class SoundFile : PackedSound
{
    public const string Extension = ".sound";

    private const int Second = 1 << 15;

    private ReadOnlyMemory<byte>[] blocks;

    private SoundFile(string name, ReadOnlyMemory<byte> file)
        : base(name, file.Span[0], BitConverter.ToInt32(file.Span[1..]), BitConverter.ToInt32(file.Span[5..]), Second)
    {
        blocks = new ReadOnlyMemory<byte>[Blocks];
        for (int at = 9, block = 0; block < blocks.Length; block++)
        {
            var length = BitConverter.ToInt32(file.Span[at..]);
            blocks[block] = file.Slice(at + sizeof(int), length);
            at += sizeof(int) + length;
        }
    }

    /// <summary>Raises an error when parts of the file are missing; may be called on any thread.</summary>
    public static AudioClip Read(string name, ReadOnlyMemory<byte> file) => new(name, new SoundFile(name, file));

    public static byte[] Write(AudioClip clip) => Write(clip, Pack(clip));

    // Once everything is unpacked, the file is gone.
    public override byte[] Write()
    {
        var clip = new AudioClip(Name, this);
        return Write(clip, blocks is { Length: > 0 } kept ? kept : Pack(clip));
    }

    protected override void Decode(int first, int last)
    {
        // Who is just reading the file keeps it until he is done.
        var file = blocks;
        for (var block = first; block < last; block++)
        {
            if (IsDone(block)) continue;
            var start = block * Second;
            var frames = Math.Min(Second, FrameCount - start);
            using var packed = new DeflateStream(new MemoryStream(file[block].ToArray()), CompressionMode.Decompress);
            var halves = new byte[frames * 2];
            var unpacked = MakeRoom(block);
            for (var channel = 0; channel < Channels; channel++)
            {
                packed.ReadExactly(halves);
                Unbend(halves.AsSpan(0, frames), halves.AsSpan(frames), unpacked[channel].AsSpan(0, frames),
                    channel > 0 ? unpacked[0].AsSpan(0, frames) : []);
            }

            Done(block, unpacked);
        }
    }

    protected override void Close() => blocks = [];

    private static byte[] Write(AudioClip clip, ReadOnlyMemory<byte>[] blocks)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write((byte)clip.Channels);
        writer.Write(clip.SampleRate);
        writer.Write(clip.FrameCount);
        foreach (var block in blocks)
        {
            writer.Write(block.Length);
            writer.Write(block.Span);
        }

        return stream.ToArray();
    }

    private static ReadOnlyMemory<byte>[] Pack(AudioClip clip)
    {
        var samples = new float[clip.FrameCount * clip.Channels];
        clip.Read(samples, 0);
        var blocks = new ReadOnlyMemory<byte>[(clip.FrameCount + Second - 1) / Second];
        Parallel.For(0, blocks.Length, block =>
        {
            var start = block * Second;
            blocks[block] = Pack(samples.AsSpan(start * clip.Channels, Math.Min(Second, clip.FrameCount - start) * clip.Channels),
                clip.Channels);
        });
        return blocks;
    }

    private static byte[] Pack(ReadOnlySpan<float> samples, int channels)
    {
        var stream = new MemoryStream();
        using (var packed = new DeflateStream(stream, CompressionLevel.Optimal))
        {
            var frames = samples.Length / channels;
            var halves = new byte[frames * 2];
            var first = new int[frames];
            for (var channel = 0; channel < channels; channel++)
            {
                int before = 0, slopeBefore = 0;
                for (var i = 0; i < frames; i++)
                {
                    var now = (int)Math.Clamp(MathF.Round(samples[i * channels + channel] * 32768f), short.MinValue, short.MaxValue);
                    // Both ears hear nearly the same, so of the others only the difference is kept.
                    if (channel == 0) first[i] = now;
                    else now -= first[i];
                    var slope = now - before;
                    var bend = slope - slopeBefore;
                    // First the low halves of all numbers, then the high ones, which are nearly all alike.
                    (halves[i], halves[frames + i]) = ((byte)bend, (byte)(bend >> 8));
                    (before, slopeBefore) = (now, slope);
                }

                packed.Write(halves);
            }
        }

        return stream.ToArray();
    }

    private static void Unbend(ReadOnlySpan<byte> low, ReadOnlySpan<byte> high, Span<short> samples, ReadOnlySpan<short> first)
    {
        // Sums may run over on the way; what counts are their last 16 bits.
        int now = 0, slope = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            slope += low[i] | high[i] << 8;
            now += slope;
            samples[i] = (short)(first.IsEmpty ? now : now + first[i]);
        }
    }
}
