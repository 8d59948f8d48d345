using System.Collections.Generic;
using Engine;

/// <summary>The controls on a touch screen.</summary>
public sealed partial class InputManager
{
    private readonly Dictionary<TouchControlType, ITouchControlNonAlloc> touchControls = [];
    private bool touchEnabled;

    /// <summary>The controls on the screen answer to fingers.</summary>
    public static bool TouchEnabled => Ready.touchEnabled;

    // They would lie over the pause menu, and without a hero they steer nobody.
    private static bool TouchAllowed => PlayerManager.PlayerManagerAndPlayerExists;

    /// <summary>The first of each type stays.</summary>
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
