using System;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>
/// A sound that is unpacked when it is played: what is heard first at once, the rest meanwhile, and what is never played not at all.
/// Of music only what is heard next lies in memory.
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

    /// <summary>The frame of the output at which somebody was last known to need each block.</summary>
    private readonly long[] needed;

    private bool isUnpackedMeanwhile;
    private volatile bool isWhole;
    private volatile int heard;
    private volatile int turns;

    /// <param name="block">How many frames are unpacked at a time.</param>
    protected PackedSound(string name, int channels, int sampleRate, long frameCount, int block)
    {
        if (channels <= 0 || sampleRate <= 0 || frameCount < 0 || frameCount * channels > MostSamples)
            throw new InvalidDataException("it is no whole sound");
        (Name, Channels, SampleRate, FrameCount, Block) = (name, channels, sampleRate, (int)frameCount, block);
        unpacked = new short[(FrameCount + block - 1) / block][][];
        needed = new long[unpacked.Length];
    }

    public int Channels { get; }
    public int SampleRate { get; }
    public int FrameCount { get; }

    /// <summary>So many bytes its samples take in memory now.</summary>
    public long MemoryInUse => unpacked.Sum(static block => block?.Sum(static channel => (long)channel.Length * sizeof(short)) ?? 0);

    /// <summary>How often it was unpacked a bit further since somebody began to play it.</summary>
    public int Turns => turns;

    protected string Name { get; }
    protected int Block { get; }
    protected int Blocks => unpacked.Length;

    /// <summary>Whether it can be unpacked again at any time. All of a long evening's music would fill half a gigabyte.</summary>
    protected virtual bool IsMusic => false;

    /// <summary>The whole file, as <see cref="AudioClip.Decode"/> reads it.</summary>
    public abstract byte[] Write();

    /// <summary>Whoever plays the sound from a frame on calls this first.</summary>
    public void Open(int frame)
    {
        isUnpackedMeanwhile = GameLoop.Host.WorksInBackground;
        if (!isUnpackedMeanwhile || isWhole || Blocks == 0) return;
        var first = BlockOf(frame);
        Need(first, AtOnce, Sound.HeardFrame);
        Unpack(first, Math.Min(first + AtOnce, Blocks));
        (heard, turns) = (first, 0);
        Unpacking.Add(this);
    }

    /// <summary>Makes sure that a stretch can be read.</summary>
    public void Open(long from, long frames)
    {
        if (!IsMusic)
        {
            Unpack(0, Blocks);
            CloseWhole();
        }
        else if (from < FrameCount && from + frames > 0)
        {
            int first = BlockOf((int)Math.Max(from, 0)), last = BlockOf((int)Math.Min(from + frames, FrameCount - 1));
            Need(first, last - first + 1, Sound.HeardFrame);
            Unpack(first, last + 1);
        }
    }

    /// <summary>Somebody plays music, and is at a place now: what follows there must be ready.</summary>
    public void Follow(int frame, long now)
    {
        if (!IsMusic || Blocks == 0) return;
        if (!isUnpackedMeanwhile)
        {
            Need(0, Blocks, now);
            return;
        }

        var first = BlockOf(frame);
        var ahead = Math.Min(BlocksAhead, Blocks);
        Need(first, ahead, now);
        heard = first;
        if (!IsDone((first + ahead / 2) % Blocks)) Unpacking.Add(this);
    }

    /// <summary>Frees what nobody has needed since a frame of the output, and tells whether there is something left.</summary>
    public bool PackAway(long before)
    {
        var isLeft = false;
        for (var block = 0; block < Blocks; block++)
        {
            if (needed[block] < before) unpacked[block] = null;
            else isLeft |= IsDone(block);
        }

        return isLeft;
    }

    /// <summary>Unpacks some of what is heard next, more with each turn, and tells whether there was anything left to do.</summary>
    public bool UnpackMore()
    {
        var (first, left) = (heard, IsMusic ? Math.Min(BlocksAhead, Blocks) : Blocks);
        for (; left > 0 && IsDone(first); left--) first = (first + 1) % Blocks;
        if (left == 0)
        {
            if (!IsMusic) CloseWhole();
            return false;
        }

        var most = Math.Min(AtOnce << Math.Min(++turns, 8), BlocksAhead);
        var last = first + 1;
        while (last < Blocks && last - first < Math.Min(most, left) && !IsDone(last)) last++;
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

    /// <summary>All is unpacked, and stays so.</summary>
    protected virtual void Close()
    {
    }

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

    private void CloseWhole()
    {
        isWhole = true;
        Close();
    }

    private void Need(int first, int count, long now)
    {
        for (var i = 0; i < count; i++) needed[(first + i) % Blocks] = now;
    }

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
