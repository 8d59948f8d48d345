using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Sound for tests: frames are mixed when asked for, and returned. Each frame of the game mixes as long as it lasts.</summary>
public sealed class SteppedSound : ISoundOutput
{
    private readonly float[] buffer = new float[SoundMixer.Block * 2];
    private SoundMixer? mixer;
    private double owed;

    /// <summary>When there is a list, everything that is mixed is added to it, left and right in turn.</summary>
    public List<float>? Recording { get; set; }

    /// <summary>Hands over what has changed, mixes so many frames and answers them, left and right in turn.</summary>
    public float[] Mix(int frames)
    {
        if (mixer is null) Sound.BeginFrame(0.0);
        Sound.HandOver();
        var mixed = new float[frames * 2];
        mixer!.Render(mixed);
        Recording?.AddRange(mixed);
        Sound.ReadBack(mixer.MixedFrames);
        return mixed;
    }

    public void Dispose()
    {
    }

    void ISoundOutput.Open(SoundMixer newMixer)
    {
        mixer = newMixer;
        owed = 0.0;
    }

    long ISoundOutput.Advance(double seconds)
    {
        owed += seconds * Sound.Rate;

        // A hair's breadth below a whole frame is a whole frame.
        var frames = (int)(owed + 1e-6);
        owed -= frames;
        while (frames > 0)
        {
            var block = buffer.AsSpan(0, Math.Min(frames, SoundMixer.Block) * 2);
            mixer!.Render(block);
            Recording?.AddRange(block);
            frames -= block.Length / 2;
        }

        return mixer!.MixedFrames;
    }

    void ISoundOutput.Close() => mixer = null;
}
