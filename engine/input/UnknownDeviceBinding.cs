namespace Engine;

/// <summary>A binding to a control of any gamepad with an unknown layout.</summary>
public sealed record UnknownDeviceBinding(DeviceControl Control) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.UnknownDevice;
    public override string Name => Control.ToString();

    internal override void Read(ref ActionReading reading)
    {
        var devices = InputDevices.All;
        for (var i = 0; i < devices.Count; i++)
            if (!devices[i].IsKnown && devices[i].Class != DeviceClass.TouchScreen) devices[i].Read(Control, ref reading);
    }
}
