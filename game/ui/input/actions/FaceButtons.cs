using System;
using Engine;

/// <summary>What all action sets bind alike.</summary>
internal static class FaceButtons
{
    /// <summary>The buttons around the middle of a pad, whatever its maker calls them.</summary>
    public static ReadOnlySpan<DeviceControl> Commands =>
    [
        DeviceControl.Back, DeviceControl.Start, DeviceControl.System, DeviceControl.Options, DeviceControl.Pause,
        DeviceControl.Menu, DeviceControl.Home, DeviceControl.View, DeviceControl.Power, DeviceControl.Plus,
    ];

    /// <summary>The two lower face buttons, as the player's culture has them.</summary>
    public static (DeviceControl Confirm, DeviceControl Back) ForPlayer() => InputManager.BindingStyle == BindingStyle.Oriental
        ? (DeviceControl.Action2, DeviceControl.Action1)
        : (DeviceControl.Action1, DeviceControl.Action2);

    public static Engine.InputAction AddDefaults(this Engine.InputAction action, params ReadOnlySpan<DeviceControl> controls)
    {
        foreach (var control in controls) action.AddDefault(control);
        return action;
    }
}
