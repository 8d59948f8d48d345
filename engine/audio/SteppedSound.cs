using System;

namespace Engine;

/// <summary>Sound for tests: frames are mixed when asked for, and returned. Each frame of the game mixes as long as it lasts.</summary>
public sealed class SteppedSound : ISoundOutput
{
    /// <summary>Mixes so many frames now and answers them, left and right in turn.</summary>
    public float[] Mix(int frames) => throw new NotImplementedException();

    public void Dispose()
    {
    }

    void ISoundOutput.Open(SoundMixer mixer)
    {
    }

    long ISoundOutput.Advance(double seconds) => 0;

    void ISoundOutput.Close()
    {
    }
}
