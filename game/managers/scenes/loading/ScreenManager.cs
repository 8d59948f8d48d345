using System;

/// <summary>Tells when the screen has changed its size. The core's manager does the watching.</summary>
public static class ScreenManager
{
    /// <summary>Width and height in pixels.</summary>
    public static event Action<int, int> OnScreenSizeChanged
    {
        add => QuenbyCore.LegacyManagers.ScreenManager.OnScreenSizeChanged += value;
        remove => QuenbyCore.LegacyManagers.ScreenManager.OnScreenSizeChanged -= value;
    }
}
