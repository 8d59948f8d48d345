using System;
using SDL;

namespace Engine;

/// <summary>The player's own gamepads, keys, mouse and touches.</summary>
public sealed class SdlInput : IInputSource, IDisposable
{
    /// <summary>Takes one report of the machine; called for each of them at the beginning of a frame.</summary>
    public void Handle(in SDL_Event report)
    {
    }

    public void Dispose()
    {
    }
}
