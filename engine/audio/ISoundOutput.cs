using System;

namespace Engine;

/// <summary>How mixed sound leaves the machine: through a device, into nothing in real time, or stepped by a test.</summary>
public interface ISoundOutput : IDisposable
{
    /// <summary>Begins to ask the mixer for sound.</summary>
    internal void Open(SoundMixer mixer);

    /// <summary>A frame of the game begins, so many seconds after the last one; answers which frame of sound is heard now.</summary>
    internal long Advance(double seconds);

    /// <summary>Asks the mixer no more; afterwards it can be opened again.</summary>
    internal void Close();
}
