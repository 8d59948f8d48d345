using System;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// A sound that is unpacked when it is played: what is heard first at once, the rest meanwhile, and what is never played not at all.
/// Music is long, so it stays in 16 bits.
/// </summary>
internal abstract class PackedSound
{
    /// <summary>What is longer is no sound of a game but a broken file.</summary>
    private const long MostSamples = 1 << 29;

    /// <summary>Seconds that are unpacked at a time where nobody works in the background.</summary>
    private const int Ahead = 10;

    private readonly bool[] isUnpacked;
    private bool isUnpackedMeanwhile;

    /// <param name="block">How many frames are unpacked at a time.</param>
    protected PackedSound(string name, int channels, int sampleRate, long frameCount, int block)
    {
        if (channels <= 0 || sampleRate <= 0 || frameCount < 0 || frameCount * channels > MostSamples)
            throw new InvalidDataException("it is no whole sound");
        (Name, SampleRate, FrameCount, Block) = (name, sampleRate, (int)frameCount, block);
        Channels = new short[channels][];
        isUnpacked = new bool[(FrameCount + block - 1) / block];
    }

    /// <summary>Absent until it is opened, and then silent where nothing is unpacked yet.</summary>
    public short[][] Channels { get; }

    public int SampleRate { get; }
    public int FrameCount { get; }
    protected string Name { get; }
    protected int Block { get; }
    protected int Blocks => isUnpacked.Length;

    /// <summary>The whole file, as <see cref="AudioClip.Decode"/> reads it.</summary>
    public abstract byte[] Write();

    /// <summary>Whoever plays the sound from a frame on calls this first.</summary>
    public void Open(int frame)
    {
        MakeRoom();
        if (!GameLoop.Host.WorksInBackground) return;
        var first = BlockOf(frame);
        Unpack(first, Math.Min(first + 2, Blocks));
        if (isUnpackedMeanwhile) return;
        isUnpackedMeanwhile = true;
        UnpackMeanwhile(first);
    }

    public void OpenWhole()
    {
        MakeRoom();
        UnpackAll(0);
    }

    public float Sample(int channel, int frame) => Channels[channel][frame] / 32768f;

    /// <summary>Takes out a stretch. What lies before and after the sound is more of its ends or, in a loop, its other end.</summary>
    public void Read(int channel, int from, Span<float> stretch, bool loops)
    {
        if (!isUnpackedMeanwhile)
        {
            // Nobody works in the background, so it is unpacked as it is heard.
            UnpackAhead(FrameAt(from, loops));
            UnpackAhead(FrameAt(from + stretch.Length - 1, loops));
        }

        var samples = Channels[channel];
        for (var i = 0; i < stretch.Length; i++)
        {
            var at = from + i;
            if ((uint)at >= (uint)samples.Length) at = FrameAt(at, loops);
            stretch[i] = samples[at] / 32768f;
        }
    }

    /// <summary>Unpacks some blocks, the last not included, and says of each that it is done. Two threads may do the
    /// same ones at once: both write the same.</summary>
    protected abstract void Decode(int first, int last);

    /// <summary>All is unpacked, and the file no longer needed.</summary>
    protected abstract void Close();

    protected bool IsDone(int block) => isUnpacked[block];
    protected void Done(int block) => isUnpacked[block] = true;

    private int FrameAt(int at, bool loops) => loops ? (at + FrameCount) % FrameCount : Math.Clamp(at, 0, FrameCount - 1);
    private int BlockOf(int frame) => Math.Min(frame / Block, Math.Max(Blocks - 1, 0));

    private void UnpackAhead(int frame)
    {
        var first = BlockOf(frame);
        if (!IsDone(first)) Unpack(first, Math.Min(first + Ahead * SampleRate / Block + 1, Blocks));
    }

    private void MakeRoom()
    {
        if (Channels[0] is not null) return;
        for (var channel = 0; channel < Channels.Length; channel++) Channels[channel] = new short[FrameCount];
    }

    // Apart, or each sound that is played would leave a closure behind.
    private void UnpackMeanwhile(int first) => Task.Run(() => UnpackAll(first));

    /// <summary>What is heard next comes first.</summary>
    private void UnpackAll(int first)
    {
        Unpack(first, Blocks);
        Unpack(0, first);
        Close();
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
            for (var block = first; block < last; block++) Done(block);
        }
    }
}
