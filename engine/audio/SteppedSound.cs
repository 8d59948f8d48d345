using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Sound for tests: frames are mixed when asked for, and returned. Each frame of the game mixes as long as it lasts, and as with a
/// real device that is a little ahead of what is heard.
/// </summary>
public sealed class SteppedSound : ISoundOutput
{
    private readonly float[] buffer = new float[SoundMixer.Block * 2];
    private SoundMixer? mixer;
    private double owed;
    private long heard;

    /// <summary>When there is a list, everything that is mixed is added to it, left and right in turn.</summary>
    public List<float>? Recording { get; set; }

    /// <summary>Hands over what has changed, mixes so many frames and answers them, left and right in turn.
    /// What was mixed counts as heard.</summary>
    public float[] Mix(int frames)
    {
        if (mixer is null) Sound.BeginFrame(0.0);
        Sound.HandOver();
        var mixed = new float[frames * 2];
        mixer!.Render(mixed);
        Recording?.AddRange(mixed);
        heard = mixer.MixedFrames;
        Sound.ReadBack(heard);
        return mixed;
    }

    public void Dispose()
    {
    }

    void ISoundOutput.Open(SoundMixer newMixer)
    {
        mixer = newMixer;
        owed = 0.0;
        heard = 0;
    }

    long ISoundOutput.Advance(double seconds)
    {
        owed += seconds * Sound.Rate;

        // A hair's breadth below a whole frame is a whole frame.
        var frames = (int)(owed + 1e-6);
        owed -= frames;
        heard += frames;
        while (frames > 0 && mixer!.MixedFrames < heard + SdlSound.Lead)
        {
            var block = buffer.AsSpan(0, (int)Math.Min(heard + SdlSound.Lead - mixer.MixedFrames, SoundMixer.Block) * 2);
            mixer.Render(block);
            Recording?.AddRange(block);
        }

        return heard;
    }

    void ISoundOutput.Close() => mixer = null;
}
