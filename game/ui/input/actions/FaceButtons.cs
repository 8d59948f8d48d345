using System;
using Engine;

/// <summary>Button bindings that all groups of input actions share.</summary>
internal static class FaceButtons
{
    /// <summary>The buttons near the middle of a gamepad, such as Start, Options or Menu, whose names depend on the manufacturer.</summary>
    public static ReadOnlySpan<DeviceControl> Commands =>
    [
        DeviceControl.Back, DeviceControl.Start, DeviceControl.System, DeviceControl.Options, DeviceControl.Pause,
        DeviceControl.Menu, DeviceControl.Home, DeviceControl.View, DeviceControl.Power, DeviceControl.Plus,
    ];

    /// <summary>Returns the face buttons for confirming and for going back. In some cultures, the two are swapped.</summary>
    public static (DeviceControl Confirm, DeviceControl Back) ForPlayer() => InputManager.BindingStyle == BindingStyle.Oriental
        ? (DeviceControl.Action2, DeviceControl.Action1)
        : (DeviceControl.Action1, DeviceControl.Action2);

    public static Engine.InputAction AddDefaults(this Engine.InputAction action, params ReadOnlySpan<DeviceControl> controls)
    {
        foreach (var control in controls) action.AddDefault(control);
        return action;
    }
}
