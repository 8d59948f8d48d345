using System.Collections.Generic;

namespace Engine;

/// <summary>Provides raw input, and controls rumble and the mouse pointer, for real devices or tests.</summary>
public interface IInputSource
{
    ScreenOrientation Orientation { get; }

    /// <summary>Adds all events since the last call, in order.</summary>
    void Read(List<InputEvent> events);

    /// <summary>
    /// Sets the strength of both motors of a gamepad, 0 to 1. Called when the values change, and repeatedly to keep the motors running.
    /// </summary>
    void SetMotors(long device, float low, float high);

    /// <summary>Returns the character that the player's keyboard layout has on a key, or an empty string if unknown.</summary>
    string PrintedOn(Key key) => "";

    void Pulse(HapticPulse pulse);
    void SetCursor(bool visible, bool confined);
}
