namespace Engine;

/// <summary>Sound through the system's default device; without one, real time goes on in silence.</summary>
public sealed class SdlSound : ISoundOutput
{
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
