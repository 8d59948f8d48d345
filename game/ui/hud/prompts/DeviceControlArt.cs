using Engine;

/// <summary>The icon of a button. Its object is the template for all places where the icon is shown.</summary>
public sealed class DeviceControlArt : Component
{
    public DeviceControlMapping mapping;
}
