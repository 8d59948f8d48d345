using System;

namespace Engine;

/// <summary>The player's own loudspeakers.</summary>
public sealed class SdlSound : ISoundOutput, IDisposable
{
    public void Dispose()
    {
    }
}
