using System;

/// <summary>Covers the screen before the game goes elsewhere.</summary>
internal static class ScreenCover
{
    /// <summary>Without anything that could cover it, the game goes on at once.</summary>
    public static void Close(ScreenFader.Settings settings, Action then)
    {
        if (ScreenFadeManager.ScreenFader is { } fader) fader.FadeOut(settings, then);
        else then();
    }
}
