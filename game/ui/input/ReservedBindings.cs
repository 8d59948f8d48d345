using Engine;

/// <summary>Buttons and keys that always open or control the menus, so the player can't bind them to actions.</summary>
internal static class ReservedBindings
{
    public static bool Contains(InputBinding binding) => binding switch
    {
        KeyBinding key => key.Key is Key.Escape or Key.Backspace or Key.PadEnter or Key.Return,
        DeviceBinding device => IsReserved(device.Control),
        UnknownDeviceBinding device => IsReserved(device.Control),
        _ => false,
    };

    private static bool IsReserved(DeviceControl control) => control is
        (>= DeviceControl.LeftStickUp and <= DeviceControl.DPadRight) or
        (>= DeviceControl.Back and <= DeviceControl.Command) or
        (>= DeviceControl.LeftStickX and <= DeviceControl.RightStickY) or
        (>= DeviceControl.TouchPadButton and <= DeviceControl.TouchPadY);
}
