using System;
using Engine;

/// <summary>One way at a time leads behind the black screen. Whoever finds another one under way does nothing.</summary>
public sealed partial class SceneManager
{
    private static Way way;

    private bool isAway;
    private SetBackStep setBack;
    private Action? whenCovered;
    private Action? whenLoaded;

    // In real seconds: how long it stays dark at least, and when that is over.
    private float darkness;
    private double returnTime;

    private enum SetBackStep
    {
        None,
        Covering,
        Waiting,
    }

    /// <summary>
    /// From the first moment in which somebody covers the screen until the picture returns. Gates, menus, damage, and signals that
    /// fade, pause or hold do nothing meanwhile.
    /// </summary>
    public static bool IsUnderWay => way != Way.None;

    internal static Way CurrentWay => way;

    /// <summary>Something has been chosen in the main menu, and leads away from it.</summary>
    internal static bool IsLeavingMenu =>
        IsUnderWay && IsMenu && CurrentSceneTransition?.To.ToSceneIdentifier() != SceneIdentifier.MainMenu;

    /// <summary>False while another way is under way. Who leads to another scene covers the screen, and then asks for it.</summary>
    internal static bool TryBegin(Way next)
    {
        if (IsUnderWay) return false;
        way = next;
        SaveManager.Instance.BeginWay(next);
        // Nothing that happens now would be saved.
        if (next == Way.MainMenu) TimeManager.Instance.PauseGame();
        return true;
    }

    /// <summary>The picture returns, and the game goes on; if nobody is there, with the pause menu.</summary>
    internal static void End()
    {
        way = Way.None;
        TimeManager.Instance.UnPauseGame();
        ScreenFadeManager.ScreenFader?.FadeIn();
        if (Instance is { isAway: true } && IsLevelInGameWorld()) IngameUIManager.PauseMenu?.ActivateMenu();
    }

    /// <summary>
    /// Sets the living level back to its last snapshot, behind the covered screen. False while another way is under way.
    /// </summary>
    /// <param name="delay">Real seconds for which the screen stays dark at least.</param>
    /// <param name="whenCovered">Called before the level is loaded.</param>
    /// <param name="whenLoaded">Called as the picture returns.</param>
    internal static bool SetBack(Way way, float delay = 0f, ScreenFader.Settings? fade = null, Action? whenCovered = null,
        Action? whenLoaded = null)
    {
        if (Instance is not { } manager || !TryBegin(way)) return false;
        manager.setBack = SetBackStep.Covering;
        manager.whenCovered = whenCovered;
        manager.whenLoaded = whenLoaded;
        manager.darkness = delay;
        if (ScreenFadeManager.ScreenFader is not { } fader) manager.LoadBehindScreen();
        else if (fade is null) fader.FadeOut(manager.LoadBehindScreen);
        else fader.FadeOut(fade, manager.LoadBehindScreen);
        return true;
    }

    private void LoadBehindScreen()
    {
        setBack = SetBackStep.Waiting;
        returnTime = Time.SinceStartPrecise + darkness;
        TimeManager.Instance.PauseGame();
        try
        {
            whenCovered?.Invoke();
        }
        finally
        {
            whenCovered = null;
            SaveManager.Instance.LoadAsync();
        }
    }

    private void UpdateSetBack()
    {
        if (setBack != SetBackStep.Waiting || Time.SinceStartPrecise < returnTime) return;
        setBack = SetBackStep.None;
        SaveManager.Instance.CountLevel();
        End();
        var loaded = whenLoaded;
        whenLoaded = null;
        loaded?.Invoke();
    }
}
