using System;
using System.Collections.Generic;
using SDL;

namespace Engine;

/// <summary>The machine's real devices, through SDL.</summary>
public sealed unsafe class SdlInput : IInputSource, IDisposable
{
    private readonly List<InputEvent> read = [];

    public ScreenOrientation Orientation => ScreenOrientation.Landscape;

    /// <summary>Takes one report of the machine; the host hands on all of them.</summary>
    internal void Handle(in SDL_Event report)
    {
    }

    void IInputSource.Read(List<InputEvent> events)
    {
        events.AddRange(read);
        read.Clear();
    }

    void IInputSource.SetMotors(long device, float low, float high)
    {
    }

    void IInputSource.Pulse(HapticPulse pulse)
    {
    }

    void IInputSource.SetCursor(bool visible, bool confined)
    {
    }

    public void Dispose()
    {
    }
}
