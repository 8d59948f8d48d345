using System;

/// <summary>Reports changes of the screen size.</summary>
public static class ScreenManager
{
    /// <summary>Raised with the new width and height in pixels.</summary>
    public static event Action<int, int> OnScreenSizeChanged
    {
        add => QuenbyCore.LegacyManagers.ScreenManager.OnScreenSizeChanged += value;
        remove => QuenbyCore.LegacyManagers.ScreenManager.OnScreenSizeChanged -= value;
    }
}
