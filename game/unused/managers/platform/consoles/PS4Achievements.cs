/*
 * Fulfils IAchievementPlatform with empty methods, so granting or counting through it changes
 * nothing.
 */
using System;
using System.Collections.Generic;

namespace QuenbyCore.Platforms;

/// <summary>Placeholder for the achievements of a console. Stores nothing.</summary>
public sealed class PS4Achievements : IAchievementPlatform
{
    public void Initialize()
    {
    }

    /// <summary>
    /// The callback is not invoked, so no caller may wait for the list.
    /// </summary>
    public void ConnectUser(Action<List<Achievement>>? callback)
    {
    }

    /// <summary>
    /// Reads the passed object itself, as there is no record here to look it up in.
    /// </summary>
    public bool IsAchieved(Achievement achievement) => achievement.IsAchieved;

    public void GrantAchievement(Achievement achievement, Action<bool>? callback)
    {
    }

    public void IncrementAchievementProgress(Achievement achievement, int amount)
    {
    }

    public void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback)
    {
    }

    public void ShowAchievementsUI()
    {
    }

    public bool IsConnected() => true;
}
