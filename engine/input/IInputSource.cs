using System.Collections.Generic;

namespace Engine;

/// <summary>Where raw input comes from, and where rumble and cursor go: the machine's devices, or a test's script.</summary>
public interface IInputSource
{
    ScreenOrientation Orientation { get; }

    /// <summary>Adds what has happened since the last call, in order.</summary>
    void Read(List<InputEvent> events);

    /// <summary>Sets both motors of a gamepad, 0 to 1; called only when they change, or to keep them running.</summary>
    void SetMotors(long device, float low, float high);

    /// <summary>What stands on a key of the player's keyboard; empty when nobody knows.</summary>
    string PrintedOn(Key key) => "";

    void Pulse(HapticPulse pulse);
    void SetCursor(bool visible, bool confined);
}
