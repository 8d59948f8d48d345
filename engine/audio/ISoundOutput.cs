using System;

namespace Engine;

/// <summary>Destination of the mixed sound: a sound device, a silent real-time replacement, or a test.</summary>
public interface ISoundOutput : IDisposable
{
    /// <summary>Starts to request sound from the mixer.</summary>
    internal void Open(SoundMixer mixer);

    /// <summary>
    /// Called at the start of each game frame with the number of seconds since the previous game frame. Returns the audio frame that is
    /// currently heard.
    /// </summary>
    internal long Advance(double seconds);

    /// <summary>Stops requesting sound. The output can be opened again.</summary>
    internal void Close();
}
