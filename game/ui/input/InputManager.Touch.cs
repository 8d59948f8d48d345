using System.Collections.Generic;
using Engine;

public sealed partial class InputManager
{
    private readonly Dictionary<TouchControlType, ITouchControlNonAlloc> touchControls = [];
    private bool touchEnabled;

    /// <summary>Whether the touch controls react to the player's touches.</summary>
    public static bool TouchEnabled => Ready.touchEnabled;

    // Without a hero, the touch controls have no function and would cover the menu.
    private static bool TouchAllowed => PlayerManager.PlayerManagerAndPlayerExists;

    /// <summary>Registers a touch control. Only the first control of each type is kept.</summary>
    public static void RegisterTouchControl(ITouchControlNonAlloc control) =>
        Single.Current?.touchControls.TryAdd(control.ControlType, control);

    public static ITouchControlNonAlloc? GetTouchControl(TouchControlType type) => Single.Current?.touchControls.GetValueOrDefault(type);

    private void SetTouchActive(bool active)
    {
        if (!Initialized) return;
        if (touchManager.Exists()) touchManager.ControlsEnabled = active;
        if (TouchAllowed) touchObjects.OrNull()?.SetActive(active);
        touchEnabled = active;
    }

    private void UpdateTouch()
    {
        if (currentDeviceOrientation != Display.Orientation)
        {
            currentDeviceOrientation = Display.Orientation;
            deviceOrientationChanged.Invoke(currentDeviceOrientation);
        }

        if (touchEnabled && touchObjects.Exists() && touchObjects.ActiveSelf != TouchAllowed) touchObjects.SetActive(TouchAllowed);
    }

    private void HandlePostLoad()
    {
        ResetVibration();
        SetTouchActive(lastBindingSourceType == BindingSourceType.Touch);
    }
}
