using Engine;

/// <summary>The icon of a button. Its object is the template for all copies.</summary>
public sealed class DeviceControlArt : Component
{
    public DeviceControlMapping mapping;
}
