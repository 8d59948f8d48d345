/*
 * Adds the state of one control on each known device to the same reading, so that a press on any
 * of them can trigger the action.
 */
namespace Engine;

/// <summary>A binding to a control of any known gamepad.</summary>
public sealed record DeviceBinding(DeviceControl Control) : InputBinding
{
    public override BindingSourceType SourceType => BindingSourceType.Device;
    public override string Name => Control.ToString();
    public DeviceClass DeviceClass => DeviceClass.Controller;

    internal override void Read(ref ActionReading reading)
    {
        var devices = InputDevices.All;
        for (var i = 0; i < devices.Count; i++)
            if (devices[i].IsKnown) devices[i].Read(Control, ref reading);
    }
}
