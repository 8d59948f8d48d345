using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Looks after every frame whether what must always hold on the way from scene to scene does. Make one once the game runs; the
/// first thing that is wrong raises an error in the step that showed it.
/// </summary>
public sealed class Watcher
{
    /// <summary>Real seconds within which every way ends, unless it waits for a press on the map.</summary>
    private const double LongestWay = 10.0;

    private double wayBegan;
    private int framesAlone;
    private string? wrong;

    public Watcher()
    {
        Updater.AfterFrameEvent += Look;
        Scenes.Loaded += (scene, _) => Demand(IsDark, $"{scene} opens in sight");
        SaveManager.OnPreLoad += () => Demand(IsDark, "A level is set back in sight");
        SaveManager.OnMemoryWrite += state =>
            Demand(state != WriteState.IsWriting || IsSavedUnderItsName, $"{Scenes.Active} is saved as {SceneManager.Scene}");
    }

    /// <summary>Raises an error if anything was wrong since the last call.</summary>
    public void Check()
    {
        if (wrong is not null) throw new InvalidOperationException(wrong);
    }

    private static bool IsDark => ScreenFadeManager.ScreenFader is not { } fader || (fader.T == 1f && !fader.IsFading);

    private static bool IsSavedUnderItsName => SaveManager.Instance.LevelCounts && SceneManager.Scene.ToString() == Scenes.Active.Name;

    private void Look()
    {
        var isDark = ScreenFadeManager.HasInstance && ScreenFadeManager.ScreenFader is not null && IsDark;
        Demand(!isDark || !SceneManager.IsUnderWay || TimeManager.IsPaused || !PlayerManager.CanUseControls, "He steers in the dark");

        if (!SceneManager.IsUnderWay || SceneManager.State == SceneManager.SceneState.TargetSceneReady) wayBegan = Time.SinceStartPrecise;
        Demand(Time.SinceStartPrecise < wayBegan + LongestWay,
            $"{SceneManager.CurrentWay} does not end in {Scenes.Active}, {SceneManager.State}");

        // The menu opens with the next frame.
        framesAlone = !InputDevices.HasFocus && PlayerManager.PlayerExists && IngameUIManager.PauseMenu is not null && !TimeManager.IsPaused
            && !ScreenFadeManager.IsFading ? framesAlone + 1 : 0;
        Demand(framesAlone < 5, "Nobody is there, and the game plays on");
    }

    private void Demand(bool holds, string complaint)
    {
        if (!holds) wrong ??= $"{complaint} (frame {Time.FrameCount}, way {SceneManager.CurrentWay}, {SceneManager.State})";
    }
}
