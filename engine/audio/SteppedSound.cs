using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// A sound output for tests, which returns the mixed samples. Each game frame mixes as much sound as the frame lasts, slightly ahead of
/// what is heard, as with a real device.
/// </summary>
public sealed class SteppedSound : ISoundOutput
{
    private readonly float[] buffer = new float[SoundMixer.Block * 2];
    private SoundMixer? mixer;
    private double owed;
    private long heard;

    /// <summary>If set, receives all mixed samples as interleaved stereo.</summary>
    public List<float>? Recording { get; set; }

    /// <summary>
    /// Applies all changes and returns the given number of audio frames as interleaved stereo. These frames count as heard.
    /// </summary>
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

        // Compensates for rounding errors just below a whole frame.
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
