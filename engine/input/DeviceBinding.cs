namespace Engine;

/// <summary>A control of any known gamepad, or of the touch controls.</summary>
public sealed record DeviceBinding(DeviceControl Control) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.Device;
    public override string Name => Control.ToString();
    public DeviceClass DeviceClass => DeviceClass.Controller;
}
