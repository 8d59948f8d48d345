using System;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>
/// A sound that is decompressed during playback: the first blocks immediately, the rest in the background. For music, only the part that is
/// heard next is kept in memory.
/// </summary>
internal abstract class PackedSound
{
    /// <summary>Maximum number of samples. A longer file is damaged.</summary>
    private const long MostSamples = 1 << 29;

    /// <summary>Maximum number of seconds that are decompressed ahead.</summary>
    private const int Ahead = 10;

    /// <summary>Number of blocks that are decompressed before playback starts.</summary>
    private const int AtOnce = 2;

    /// <summary>The decompressed samples by block and channel. A block that isn't decompressed yet is null and plays as silence.</summary>
    private readonly short[][]?[] unpacked;

    /// <summary>For each block, the frame of the mixer's output at which the block was last needed.</summary>
    private readonly long[] needed;

    private bool isUnpackedMeanwhile;
    private volatile bool isWhole;
    private volatile int heard;
    private volatile int turns;

    /// <param name="block">Number of audio frames in a block, the unit of decompression.</param>
    protected PackedSound(string name, int channels, int sampleRate, long frameCount, int block)
    {
        if (channels <= 0 || sampleRate <= 0 || frameCount < 0 || frameCount * channels > MostSamples)
            throw new InvalidDataException("its number of channels, sample rate or length is invalid");
        (Name, Channels, SampleRate, FrameCount, Block) = (name, channels, sampleRate, (int)frameCount, block);
        unpacked = new short[(FrameCount + block - 1) / block][][];
        needed = new long[unpacked.Length];
    }

    public int Channels { get; }
    public int SampleRate { get; }
    public int FrameCount { get; }

    /// <summary>Memory used by the decompressed samples, in bytes.</summary>
    public long MemoryInUse => unpacked.Sum(static block => block?.Sum(static channel => (long)channel.Length * sizeof(short)) ?? 0);

    /// <summary>Number of background decompression steps since playback started.</summary>
    public int Turns => turns;

    protected internal string Name { get; }
    protected int Block { get; }
    protected int Blocks => unpacked.Length;

    /// <summary>Whether blocks are freed after use. Keeping all the music of a long session would take half a gigabyte.</summary>
    protected virtual bool IsMusic => false;

    /// <summary>Returns the complete file, as <see cref="AudioClip.Decode"/> reads it.</summary>
    public abstract byte[] Write();

    /// <summary>Prepares playback from the given frame. Must be called before the sound is played.</summary>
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

    /// <summary>Decompresses the given frames.</summary>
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

    /// <summary>
    /// Called regularly while music is playing, with the current position, so that the following blocks are decompressed in time.
    /// </summary>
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

    /// <summary>
    /// Frees the decompressed blocks that were last needed before the given audio frame of the output. Returns whether any decompressed
    /// blocks remain.
    /// </summary>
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

    /// <summary>Decompresses some of the next blocks, more with each call. Returns false if there was nothing left to do.</summary>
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

    /// <summary>
    /// Copies samples into a buffer. Positions outside the sound repeat its first or last sample, or wrap around if it loops.
    /// </summary>
    public void Read(int channel, int from, Span<float> stretch, bool loops)
    {
        if (!isUnpackedMeanwhile)
        {
            // If there is no background thread, the sound is decompressed here, when it is needed.
            UnpackAhead(FrameAt(from, loops));
            UnpackAhead(FrameAt(from + stretch.Length - 1, loops));
        }

        while (stretch.Length > 0)
        {
            var frame = FrameAt(from, loops);
            // Within the sound, several samples are copied at once. Before its start and after its end, the first or last sample is
            // repeated, so the samples are copied one at a time.
            var count = frame == from || loops ? Math.Min(stretch.Length, Math.Min(Block - frame % Block, FrameCount - frame)) : 1;
            if (unpacked[frame / Block] is { } samples)
                for (var i = 0; i < count; i++) stretch[i] = samples[channel][frame % Block + i] / 32768f;
            else stretch[..count].Clear();
            from += count;
            stretch = stretch[count..];
        }
    }

    /// <summary>
    /// Decompresses the blocks from <paramref name="first"/> up to, but not including, <paramref name="last"/>, and passes each to
    /// <see cref="Done"/>. Two threads may decompress the same blocks at the same time, with the same result.
    /// </summary>
    protected abstract void Decode(int first, int last);

    /// <summary>Called when all blocks are decompressed and will be kept.</summary>
    protected virtual void Close()
    {
    }

    protected bool IsDone(int block) => unpacked[block] is not null;
    protected void Done(int block, short[][] samples) => unpacked[block] = samples;

    /// <summary>
    /// Allocates the sample arrays of a block, one per channel. They are pinned, so that the garbage collector never has to move them.
    /// </summary>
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
            EngineLog.Error($"A part of the sound {Name} is silent, because it can't be decoded: {error.Message}");
            for (var block = first; block < last; block++)
                if (!IsDone(block)) Done(block, MakeRoom(block));
        }
    }
}
