using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>All attached devices and what the player does with them in this frame.</summary>
public static class InputDevices
{
    private static readonly List<InputDevice> Devices = [];

    /// <summary>Raised while devices are polled, before anything else in the frame.</summary>
    public static event Action<InputDevice>? Attached;

    public static event Action<InputDevice>? Detached;

    /// <summary>Gamepads with names for their buttons first, then the others, then the touch controls. Keyboard and mouse are not among them.</summary>
    public static IReadOnlyList<InputDevice> All => Devices;

    /// <summary>The one that the player used last.</summary>
    public static InputDevice? Active { get; private set; }

    public static ScreenOrientation Orientation => GameLoop.Host.Input.Orientation;

    /// <summary>Phase 1: reads what has happened since the last frame.</summary>
    internal static void Poll()
    {
    }

    private static void Attach(InputDevice device) => Attached?.Invoke(device);
    private static void Detach(InputDevice device) => Detached?.Invoke(device);
}
