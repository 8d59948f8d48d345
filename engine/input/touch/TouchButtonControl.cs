namespace Engine;

/// <summary>A button on the screen.</summary>
public class TouchButtonControl : TouchControl
{
    [field: Serialized] public DeviceControl Target { get; set; } = DeviceControl.Action1;
    [field: Serialized] public TouchSprite Button { get; set; } = new();
    public bool IsPressed { get; private set; }
}
