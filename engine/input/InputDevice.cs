using System;

namespace Engine;

/// <summary>A gamepad, or the touch controls on the screen.</summary>
public sealed class InputDevice
{
    internal InputDevice(long id, DeviceDescription description, DeviceClass deviceClass)
    {
        Id = id;
        Name = description.Name;
        IsKnown = description.IsKnown;
        Family = description.Family;
        Class = deviceClass;
    }

    public string Name { get; }
    public DeviceClass Class { get; }
    public DeviceFamily Family { get; }

    /// <summary>Its buttons have names, not only numbers.</summary>
    public bool IsKnown { get; }

    public bool IsAttached { get; internal set; } = true;

    /// <summary>A Start, Back, Menu or the like was pressed in this frame.</summary>
    public bool CommandWentDown => throw new NotImplementedException();

    /// <summary>A face button, bumper, trigger, stick or numbered button was pressed in this frame.</summary>
    public bool AnyButtonWentDown => throw new NotImplementedException();

    /// <summary>Left stick and D-pad together, up to length 1.</summary>
    public Vector2 Direction { get; internal set; }

    public bool DirectionChanged { get; internal set; }
    public Vector2 DPad { get; internal set; }
    internal long Id { get; }

    /// <summary>0 to 1; whole sticks -1 to 1.</summary>
    public float Value(DeviceControl control) => throw new NotImplementedException();

    public bool IsHeld(DeviceControl control) => throw new NotImplementedException();
    public bool WentDown(DeviceControl control) => throw new NotImplementedException();
    public bool HasControl(DeviceControl control) => throw new NotImplementedException();

    /// <summary>Runs the low- and the high-frequency motor, 0 to 1, until set again.</summary>
    public void Vibrate(float low, float high) => throw new NotImplementedException();
}
