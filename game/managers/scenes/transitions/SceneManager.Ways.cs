using System;
using Engine;

/// <summary>Makes sure that only one transition covers the screen at a time. A second one is ignored while the first is running.</summary>
public sealed partial class SceneManager
{
    private static Way way;

    private bool isAway;
    private SetBackStep setBack;
    private Action? whenCovered;
    private Action? whenLoaded;

    // Minimum time in real seconds for which the screen stays black. The field "returnTime" contains the moment at which this time is over.
    private float darkness;
    private double returnTime;

    private enum SetBackStep
    {
        None,
        Covering,
        Waiting,
    }

    /// <summary>
    /// Whether a transition is running, from the start of the fade-out until the screen fades in again. Meanwhile gates, menus, damage, and
    /// signals that fade or pause are ignored.
    /// </summary>
    public static bool IsUnderWay => way != Way.None;

    internal static Way CurrentWay => way;

    /// <summary>Whether the player's choice in the main menu leads to another scene.</summary>
    internal static bool IsLeavingMenu =>
        IsUnderWay && IsMenu && CurrentSceneTransition?.To.ToSceneIdentifier() != SceneIdentifier.MainMenu;

    /// <summary>
    /// Marks a transition as running, or returns false if another one already is. The caller itself must then cover the screen and, to
    /// change the scene, request the next one.
    /// </summary>
    internal static bool TryBegin(Way next)
    {
        if (IsUnderWay) return false;
        way = next;
        SaveManager.Instance.BeginWay(next);
        // Changes that happen on the way to the main menu wouldn't be saved, so the game is paused.
        if (next == Way.MainMenu) TimeManager.Instance.PauseGame();
        return true;
    }

    /// <summary>
    /// Ends the transition: the screen fades in and the game continues. If the player has switched to another program, the pause menu
    /// opens.
    /// </summary>
    internal static void End()
    {
        way = Way.None;
        TimeManager.Instance.UnPauseGame();
        ScreenFadeManager.ScreenFader?.FadeIn();
        if (Instance is { isAway: true } && IsLevelInGameWorld()) IngameUIManager.PauseMenu?.ActivateMenu();
    }

    /// <summary>
    /// Resets the current level to its last snapshot while the screen is covered. Returns false if another transition is running.
    /// </summary>
    /// <param name="delay">Minimum time in real seconds for which the screen stays black.</param>
    /// <param name="whenCovered">Called when the screen is covered, before the level is loaded.</param>
    /// <param name="whenLoaded">Called when the screen fades in again.</param>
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
        SaveManager.Instance.AllowSaving();
        End();
        var loaded = whenLoaded;
        whenLoaded = null;
        loaded?.Invoke();
    }
}
