using System;
using System.IO;
using System.IO.Compression;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// A sound that code has made, in 16 bits. It holds how the wave bends instead of where it is: those are small numbers,
/// which pack to less than half. Every second of sound is packed by itself, so that the first one can be heard while
/// the rest is being unpacked, and what is never played stays packed.
/// </summary>
internal sealed class SoundFile
{
    public const string Extension = ".sound";

    private const int Block = 1 << 15;

    /// <summary>What is longer is no sound of a game but a broken file.</summary>
    private const long MostSamples = 1 << 29;

    private readonly string name;
    private readonly bool[] isUnpacked;
    private ReadOnlyMemory<byte>[] blocks;
    private bool isOpened;

    private SoundFile(string name, ReadOnlyMemory<byte> file)
    {
        this.name = name;
        var header = file.Span;
        var channels = header[0];
        (SampleRate, FrameCount) = (BitConverter.ToInt32(header[1..]), BitConverter.ToInt32(header[5..]));
        if (channels == 0 || SampleRate <= 0 || FrameCount < 0 || (long)FrameCount * channels > MostSamples) throw new InvalidDataException("it is no whole sound");
        Channels = new short[channels][];
        blocks = new ReadOnlyMemory<byte>[(FrameCount + Block - 1) / Block];
        isUnpacked = new bool[blocks.Length];
        for (int at = 9, block = 0; block < blocks.Length; block++)
        {
            var length = BitConverter.ToInt32(file.Span[at..]);
            blocks[block] = file.Slice(at + sizeof(int), length);
            at += sizeof(int) + length;
        }
    }

    /// <summary>Absent until it is opened, and then silent where nothing is unpacked yet. Music is long, so it stays in 16 bits.</summary>
    public short[][] Channels { get; }

    public int SampleRate { get; }
    public int FrameCount { get; }

    /// <summary>Raises an error when parts of the file are missing; may be called on any thread.</summary>
    public static AudioClip Read(string name, ReadOnlyMemory<byte> file) => new(name, new SoundFile(name, file));

    /// <param name="packed">The file that the clip has come from, if it has: what is packed already need not be packed again.</param>
    public static byte[] Write(AudioClip clip, SoundFile? packed)
    {
        var blocks = packed?.blocks is { Length: > 0 } kept ? kept : Pack(clip);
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

    /// <summary>Whoever plays the sound from a frame on calls this first: what comes next is unpacked now, the rest meanwhile.</summary>
    public void Open(int frame)
    {
        MakeRoom();
        Unpack(frame / Block);
        Unpack(frame / Block + 1);
        if (isOpened) return;
        isOpened = true;
        if (GameLoop.Host.WorksInBackground) Task.Run(UnpackAll);
        else UnpackAll();
    }

    public void OpenWhole()
    {
        MakeRoom();
        UnpackAll();
    }

    public float Sample(int channel, int frame) => Channels[channel][frame] / 32768f;

    /// <summary>Takes out a stretch. What lies before and after the sound is more of its ends or, in a loop, its other end.</summary>
    public void Read(int channel, int from, Span<float> stretch, bool loops)
    {
        var samples = Channels[channel];
        for (var i = 0; i < stretch.Length; i++)
        {
            var at = from + i;
            if ((uint)at >= (uint)samples.Length) at = loops ? (at + samples.Length) % samples.Length : Math.Clamp(at, 0, samples.Length - 1);
            stretch[i] = samples[at] / 32768f;
        }
    }

    private static ReadOnlyMemory<byte>[] Pack(AudioClip clip)
    {
        var samples = new float[clip.FrameCount * clip.Channels];
        clip.Read(samples, 0);
        var blocks = new ReadOnlyMemory<byte>[(clip.FrameCount + Block - 1) / Block];
        Parallel.For(0, blocks.Length, block =>
        {
            var start = block * Block;
            blocks[block] = Pack(samples.AsSpan(start * clip.Channels, Math.Min(Block, clip.FrameCount - start) * clip.Channels), clip.Channels);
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

    private void MakeRoom()
    {
        if (Channels[0] is not null) return;
        for (var channel = 0; channel < Channels.Length; channel++) Channels[channel] = new short[FrameCount];
    }

    private void UnpackAll()
    {
        for (var block = 0; block < isUnpacked.Length; block++) Unpack(block);
        // The file is no longer needed; who is just reading it keeps it until then.
        blocks = [];
    }

    /// <summary>Two threads may do the same block at once: both write the same.</summary>
    private void Unpack(int block)
    {
        var file = blocks;
        if (block >= file.Length || isUnpacked[block]) return;
        try
        {
            var start = block * Block;
            var frames = Math.Min(Block, FrameCount - start);
            using var packed = new DeflateStream(new MemoryStream(file[block].ToArray()), CompressionMode.Decompress);
            var halves = new byte[frames * 2];
            for (var channel = 0; channel < Channels.Length; channel++)
            {
                packed.ReadExactly(halves);
                Unbend(halves.AsSpan(0, frames), halves.AsSpan(frames), Channels[channel].AsSpan(start, frames), channel > 0 ? Channels[0].AsSpan(start, frames) : []);
            }
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            EngineLog.Error($"The sound {name} is damaged and falls silent on its way: {error.Message}");
        }

        isUnpacked[block] = true;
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
