using System;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>
/// A sound that is unpacked when it is played: what is heard first at once, the rest meanwhile, and what is never played not at all.
/// Music is long, so it stays in 16 bits.
/// </summary>
internal abstract class PackedSound
{
    /// <summary>What is longer is no sound of a game but a broken file.</summary>
    private const long MostSamples = 1 << 29;

    /// <summary>Seconds that are unpacked at a time, at most.</summary>
    private const int Ahead = 10;

    /// <summary>Blocks that are unpacked before a sound begins.</summary>
    private const int AtOnce = 2;

    /// <summary>The samples of each channel, by the block. What isn't unpacked yet is absent, and silent.</summary>
    private readonly short[][]?[] unpacked;

    private bool isUnpackedMeanwhile;
    private volatile int heard;
    private volatile int turns;

    /// <param name="block">How many frames are unpacked at a time.</param>
    protected PackedSound(string name, int channels, int sampleRate, long frameCount, int block)
    {
        if (channels <= 0 || sampleRate <= 0 || frameCount < 0 || frameCount * channels > MostSamples)
            throw new InvalidDataException("it is no whole sound");
        (Name, Channels, SampleRate, FrameCount, Block) = (name, channels, sampleRate, (int)frameCount, block);
        unpacked = new short[(FrameCount + block - 1) / block][][];
    }

    public int Channels { get; }
    public int SampleRate { get; }
    public int FrameCount { get; }

    /// <summary>So many bytes its samples take in memory now.</summary>
    public long MemoryInUse => unpacked.Sum(static block => block?.Sum(static channel => (long)channel.Length * sizeof(short)) ?? 0);

    /// <summary>The frame of the output at which somebody was known to play it.</summary>
    public long LastPlayed { get; set; }

    /// <summary>How often it was unpacked a bit further since somebody began to play it.</summary>
    public int Turns => turns;

    protected string Name { get; }
    protected int Block { get; }
    protected int Blocks => unpacked.Length;

    /// <summary>The whole file, as <see cref="AudioClip.Decode"/> reads it.</summary>
    public abstract byte[] Write();

    /// <summary>Whoever plays the sound from a frame on calls this first.</summary>
    public void Open(int frame)
    {
        LastPlayed = Sound.HeardFrame;
        if (!GameLoop.Host.WorksInBackground) return;
        var first = BlockOf(frame);
        Unpack(first, Math.Min(first + AtOnce, Blocks));
        (heard, turns) = (first, 0);
        if (isUnpackedMeanwhile) return;
        isUnpackedMeanwhile = true;
        Unpacking.Add(this);
    }

    /// <summary>Frees the memory; the next to play it unpacks it again.</summary>
    public void PackAway()
    {
        isUnpackedMeanwhile = false;
        Array.Clear(unpacked);
    }

    public void OpenWhole()
    {
        Unpack(0, Blocks);
        Close();
    }

    /// <summary>Unpacks some of what is heard next, more with each turn, and tells whether there was anything left to do.</summary>
    public bool UnpackMore()
    {
        var first = Array.IndexOf(unpacked, null, heard);
        if (first < 0) first = Array.IndexOf(unpacked, null);
        if (first < 0)
        {
            Close();
            return false;
        }

        var most = Math.Min(AtOnce << Math.Min(++turns, 8), BlocksAhead);
        var last = first + 1;
        while (last < Blocks && last - first < most && !IsDone(last)) last++;
        Unpack(first, last);
        return true;
    }

    public float Sample(int channel, int frame) => unpacked[frame / Block]![channel][frame % Block] / 32768f;

    /// <summary>Takes out a stretch. What lies before and after the sound is more of its ends or, in a loop, its other end.</summary>
    public void Read(int channel, int from, Span<float> stretch, bool loops)
    {
        if (!isUnpackedMeanwhile)
        {
            // Nobody works in the background, so it is unpacked as it is heard.
            UnpackAhead(FrameAt(from, loops));
            UnpackAhead(FrameAt(from + stretch.Length - 1, loops));
        }

        while (stretch.Length > 0)
        {
            var frame = FrameAt(from, loops);
            // Beyond its ends each sample is the last one again.
            var count = frame == from || loops ? Math.Min(stretch.Length, Math.Min(Block - frame % Block, FrameCount - frame)) : 1;
            if (unpacked[frame / Block] is { } samples)
                for (var i = 0; i < count; i++) stretch[i] = samples[channel][frame % Block + i] / 32768f;
            else stretch[..count].Clear();
            from += count;
            stretch = stretch[count..];
        }
    }

    /// <summary>Unpacks some blocks, the last not included, and hands each one over when it is <see cref="Done"/>. Two threads may do the
    /// same ones at once: both come to the same.</summary>
    protected abstract void Decode(int first, int last);

    /// <summary>All is unpacked.</summary>
    protected abstract void Close();

    protected bool IsDone(int block) => unpacked[block] is not null;
    protected void Done(int block, short[][] samples) => unpacked[block] = samples;

    /// <summary>Where a block can be unpacked to, for each channel. It never moves: the garbage collector has no work with it.</summary>
    protected short[][] MakeRoom(int block)
    {
        var samples = new short[Channels][];
        var length = Math.Min(Block, FrameCount - block * Block);
        foreach (ref var channel in samples.AsSpan()) channel = GC.AllocateArray<short>(length, pinned: true);
        return samples;
    }

    private int FrameAt(int at, bool loops) => loops ? (at + FrameCount) % FrameCount : Math.Clamp(at, 0, FrameCount - 1);
    private int BlocksAhead => Ahead * SampleRate / Block + 1;
    private int BlockOf(int frame) => Math.Min(frame / Block, Math.Max(Blocks - 1, 0));

    private void UnpackAhead(int frame)
    {
        var first = BlockOf(frame);
        if (!IsDone(first)) Unpack(first, Math.Min(first + BlocksAhead, Blocks));
    }

    private void Unpack(int first, int last)
    {
        while (first < last && IsDone(first)) first++;
        if (first >= last) return;
        try
        {
            Decode(first, last);
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            EngineLog.Error($"The sound {Name} is damaged and falls silent on its way: {error.Message}");
            for (var block = first; block < last; block++)
                if (!IsDone(block)) Done(block, MakeRoom(block));
        }
    }
}
