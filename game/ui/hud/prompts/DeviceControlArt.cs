using Engine;

/// <summary>The sign of a button; its object is a template, which is shown wherever the button is meant.</summary>
public sealed class DeviceControlArt : Component
{
    public DeviceControlMapping mapping;
}
