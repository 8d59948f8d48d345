namespace Engine;

/// <summary>A stick on the screen: a ring and a knob that follows the finger.</summary>
public class TouchStickControl : TouchControl
{
    /// <summary>Drives <see cref="DeviceControl.LeftStickX"/>, <see cref="DeviceControl.RightStickX"/> and their other axes, or the D-pad.</summary>
    [field: Serialized] public DeviceControl Target { get; set; } = DeviceControl.LeftStickX;

    [field: Serialized] public TouchSprite Ring { get; set; } = new();
    [field: Serialized] public TouchSprite Knob { get; set; } = new();

    /// <summary>Where a touch grabs the stick, in percent of the screen.</summary>
    [field: Serialized] public Rect ActiveArea { get; set; } = new(0f, 0f, 50f, 100f);

    /// <summary>How far the knob moves, in percent of the screen's height.</summary>
    [field: Serialized] public float KnobRange { get; set; } = 7.5f;

    /// <summary>The ring follows a finger that leaves it.</summary>
    [field: Serialized] public bool AllowDragging { get; set; }
}
