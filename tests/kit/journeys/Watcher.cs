using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Checks after every frame that scene transitions keep their rules, for example that levels load only behind a covered screen. Must be
/// created after the game has started.
/// </summary>
public sealed class Watcher
{
    /// <summary>
    /// Longest allowed duration of a scene transition in real seconds. Waiting for a button press on the map doesn't count.
    /// </summary>
    private const double LongestWay = 10.0;

    private double wayBegan;
    private int framesAlone;
    private string? wrong;

    public Watcher()
    {
        Updater.AfterFrameEvent += Look;
        Scenes.Loaded += (scene, _) => Demand(IsDark, $"{scene} opens although the screen isn't black");
        SaveManager.OnPreLoad += () => Demand(IsDark, "A save is loaded although the screen isn't black");
        SaveManager.OnMemoryWrite += state =>
            Demand(state != WriteState.IsWriting || IsSavedUnderItsName, $"{Scenes.Active} is saved as {SceneManager.Scene}");
    }

    /// <summary>Throws if a rule has been broken.</summary>
    public void Check()
    {
        if (wrong is not null) throw new InvalidOperationException(wrong);
    }

    private static bool IsDark => ScreenFadeManager.ScreenFader is not { } fader || (fader.T == 1f && !fader.IsFading);

    private static bool IsSavedUnderItsName => SaveManager.Instance.CanSaveLevel && SceneManager.Scene.ToString() == Scenes.Active.Name;

    private void Look()
    {
        var isDark = ScreenFadeManager.HasInstance && ScreenFadeManager.ScreenFader is not null && IsDark;
        Demand(!isDark || !SceneManager.IsUnderWay || TimeManager.IsPaused || !PlayerManager.CanUseControls,
            "The player has control while the screen is black");

        // The main menu also shows the indicator while it reads the save.
        var isLevelLoading = ScreenFadeManager.ScreenFader is { T: 1f } && SceneManager.CurrentWay is not (Way.Death or Way.LoadCheckpoint);
        var indicator = PersistentUIManager.HasInstance ? PersistentUIManager.LoadingIndicator?.interpolator : null;
        Demand(isLevelLoading || SceneManager.IsMenu
            || indicator?.State is not (TInterpolatorState.MovingForward or TInterpolatorState.ForwardReached),
            "The loading indicator is shown although no level is loading");

        if (!SceneManager.IsUnderWay || SceneManager.State == SceneManager.SceneState.TargetSceneReady) wayBegan = Time.SinceStartPrecise;
        Demand(Time.SinceStartPrecise < wayBegan + LongestWay,
            $"The transition takes longer than {LongestWay} s; the open scene is {Scenes.Active}");

        // When the window loses the focus, the pause menu only opens in the next frame, so the game may continue for a few frames.
        framesAlone = !InputDevices.HasFocus && PlayerManager.PlayerExists && IngameUIManager.PauseMenu is not null && !TimeManager.IsPaused
            && !ScreenFadeManager.IsFading ? framesAlone + 1 : 0;
        Demand(framesAlone < 5, "The window has lost the focus, but the game isn't paused");
    }

    private void Demand(bool holds, string complaint)
    {
        if (!holds) wrong ??= $"{complaint} (frame {Time.FrameCount}, transition {SceneManager.CurrentWay}, state {SceneManager.State})";
    }
}
