/*
 * Turns achievement requests into debug log lines and stores nothing. Granting an achievement and
 * setting its progress report success at once, while the achieved state is read from the
 * achievement object itself. Messages pass through LogMessage, and IdentifierOf supplies the
 * identifier for those about an achievement.
 */
using System;
using System.Collections.Generic;

/// <summary>Writes achievements to the log, for builds without an achievement platform.</summary>
public sealed class LogAchievements : IAchievementPlatform
{
    public const string NO_IDENTIFIER = "NO IDENTIFIER";

    public void Initialize()
    {
    }

    /// <summary>
    /// The callback is never invoked, so callers must not wait for it before they continue.
    /// </summary>
    public void ConnectUser(Action<List<Achievement>>? callback)
    {
    }

    public bool IsAchieved(Achievement achievement) => achievement.IsAchieved;

    public void GrantAchievement(Achievement achievement, Action<bool>? callback)
    {
        callback?.Invoke(true);
        LogMessage("Grant achievement: {0} ({1})", achievement.name, IdentifierOf(achievement));
    }

    public void IncrementAchievementProgress(Achievement achievement, int amount) =>
        LogMessage("Increase Achievement Progress for {0} ({1}) by {2}", achievement.name, IdentifierOf(achievement), amount);

    public void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback)
    {
        callback?.Invoke(true);
        LogMessage("Set Achievement Progress for {0} ({1}) by {2}", achievement.name, IdentifierOf(achievement), progress);
    }

    public void ShowAchievementsUI() => LogMessage("Show Achievements UI");

    public bool IsConnected()
    {
        LogMessage("Check Achievements Connection");
        return true;
    }

    /// <summary>
    /// Placeholders in the format are numbered from 0, because the prefix adds none.
    /// </summary>
    public void LogMessage(string format, params object?[] args) => Log.DebugNoContext("[Log Achievements] " + format, args);

    /// <summary>
    /// A null or empty identifier fails the length pattern and becomes NO_IDENTIFIER.
    /// </summary>
    private static string IdentifierOf(Achievement achievement) =>
        achievement.ToIdentifier() is { Length: > 0 } identifier ? identifier : NO_IDENTIFIER;
}
