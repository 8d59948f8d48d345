using System;

/// <summary>Covers the screen before a scene change.</summary>
internal static class ScreenCover
{
    /// <summary>Covers the screen and then calls the callback; immediately if there is no fader.</summary>
    public static void Close(ScreenFader.Settings settings, Action then)
    {
        if (ScreenFadeManager.ScreenFader is { } fader) fader.FadeOut(settings, then);
        else then();
    }
}
