using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;

/// <summary>
/// Collects analytics events as key-value pairs. Nothing is sent: <see cref="Info"/> contains the latest event for code that may send it in
/// the future.
/// </summary>
public static class AnalyticsManager
{
    /// <summary>
    /// Minimum time in seconds between two events of the same type, and between two reports of the same error. The sending code must
    /// observe these limits itself.
    /// </summary>
    public const float MIN_TIME_BETWEEN = 0.5f, MIN_TIME_BETWEEN_ERRORS = 30f;

    private static readonly Dictionary<string, object> info = new(32);
    private static double sceneStart;

    private static bool isWatching;

    static AnalyticsManager() => CleanStart.Register(Forget);

    public static IReadOnlyDictionary<string, object> Info => info;

    /// <summary>Returns the name of an event type in the sent data.</summary>
    public static string Name(Analytic kind) => kind switch
    {
        Analytic.Death => "death",
        Analytic.Error => "script_error",
        Analytic.Zuduruzevo => "zuduruzevo",
        Analytic.MenuVisit => "menu_visit",
        Analytic.MenuSettingModify => "menu_setting_modify",
        Analytic.GameProgress => "game_progress",
        Analytic.GameComplete => "game_complete",
        Analytic.BossDefeated => "boss_defeated",
        Analytic.AchievementUnlocked => "achievement_unlocked",
        Analytic.GameStart => "game_start",
        Analytic.SceneEnter => "scene_enter",
        Analytic.SceneExit => "scene_exit",
        Analytic.LevelUp => "level_up",
        Analytic.SocialShare => "social_share",
        Analytic.ControllerAttached => "controller_attached",
        Analytic.CheatsActivated => "cheats_activated",
        _ => kind.ToString(),
    };

    /// <summary>Records an event, by default with the current state of the game.</summary>
    public static void SendEvent(Analytic kind, params ReadOnlySpan<(string key, object value)> info)
    {
        Watch();
        AnalyticsManager.info.Clear();
        foreach (var (key, value) in info) AnalyticsManager.info[key] = value;
        if (info.IsEmpty) SetGeneric();
    }

    public static void SendCustom(Analytic kind)
    {
    }

    /// <summary>
    /// Adds the current scene, the playing times, the language, and the hero's position and health to the data of the current event.
    /// </summary>
    public static void SetGeneric()
    {
        info["current_scene"] = SceneManager.Scene;
        info["time_in_scene"] = Whole(Time.SinceStartPrecise - sceneStart);
        info["total_time"] = Whole(Time.SinceStartPrecise);
        info.Remove("position");
        info.Remove("health");
        if (PlayerManager.PlayerManagerAndPlayerExists)
        {
            var at = PlayerManager.Position;
            info["position"] = string.Create(CultureInfo.InvariantCulture, $"{at.x:F}, {at.y:F}, {at.z:F}");
            info["health"] = Whole(PlayerManager.Health?.Health ?? 0);
            info["max_health"] = Whole(PlayerManager.Health?.maxHealth ?? 0);
        }

        info["language"] = SaveManager.Configuration.Language.Value;
    }

    public static void OnAchievementChanged(Achievement achievement)
    {
    }

    public static void OnVariableChanged(Variable variable, byte value)
    {
        if (value == 0) return;
        if (variable == Variable.PlagueDefeated) SendEvent(Analytic.BossDefeated, ("name", "Plague"));
        else if (variable == Variable.SpiderQueenDefeated) SendEvent(Analytic.BossDefeated, ("name", "Spider Queen"));
        else if (variable == Variable.PhoneDefeatState)
        {
            SendEvent(Analytic.BossDefeated, ("name", "Fear of Loss"));
            SendEvent(Analytic.GameComplete);
        }
    }

    public static void OnSceneExit(SceneManager.SceneTransition transition)
    {
        info.Clear();
        info["next_scene"] = transition.To.Name;
        SetGeneric();
    }

    private static string Whole(double number) => ((long)number).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Starts to measure how long the player stays in each scene. Called at the first event, which occurs in the first menu.
    /// </summary>
    private static void Watch()
    {
        if (isWatching) return;
        isWatching = true;
        Scenes.Loaded += static (_, _) => sceneStart = Time.SinceStartPrecise;
    }

    private static void Forget()
    {
        info.Clear();
        (sceneStart, isWatching) = (0.0, false);
    }
}
