using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Shows the mouse pointer when the mouse moves in a menu, and hides it while the hero is being controlled.</summary>
public sealed partial class InputManager
{
    private readonly SafeAction<MouseState> mouseStateChanged = new();

    public enum MouseState
    {
        None = 0,
        Hidden = 1,
        Visible = 2,
    }

    public static event Action<MouseState> MouseStateChanged
    {
        add => Ready.mouseStateChanged.Subscribe(value);
        remove => Single.Current?.mouseStateChanged.Unsubscribe(value);
    }

    /// <summary>
    /// Whether the mouse pointer is visible. During play, during scene changes and on phones, it stays hidden even if this is set to true.
    /// </summary>
    public static bool MouseActive
    {
        get => Cursor.IsVisible;
        set => Ready.ShowCursor(MayShowCursor && (value || MustShowCursor));
    }

    // Developers use the pointer to teleport the hero.
    private static bool MustShowCursor => !QuenbyNewsActive && SaveManager.Configuration.CheatsTeleport;

    private static bool MayShowCursor =>
        !DeviceInfo.IsHandheld && (QuenbyNewsActive || MustShowCursor
            || (!SceneManager.IsChangingScene && (Scenes.Active.Name == "MainMenu" || TimeManager.IsPaused)));

    private static void UpdateCursorLock(bool isFullScreen) => Cursor.IsConfined = isFullScreen;

    private static void UpdateMouseCursor()
    {
        var show = !AnyKeyIsPressed && Cursor.IsVisible && !AnyDeviceButtonWasPressed;
        show |= Mouse.HasMoved || AnyMouseButtonWasPressed;
        if (PlayerManager.PlayerManagerAndPlayerExists && !TimeManager.IsPaused) show &= SaveManager.Configuration.CheatsTeleport;
        if (show != Cursor.IsVisible) MouseActive = show;
    }

    private void ShowCursor(bool visible)
    {
        Cursor.IsVisible = visible;
        mouseStateChanged.Invoke(visible ? MouseState.Visible : MouseState.Hidden);
    }
}
