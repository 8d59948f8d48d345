namespace Engine;

/// <summary>A control of any gamepad that nobody knows.</summary>
public sealed record UnknownDeviceBinding(DeviceControl Control) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.UnknownDevice;
    public override string Name => Control.ToString();
}
