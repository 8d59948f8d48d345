/*
 * Fulfils IAchievementPlatform while reporting no connection and no achieved achievement, whatever
 * was granted before.
 */
using System;
using System.Collections.Generic;

/// <summary>Placeholder for the achievements of an online service. Stores nothing.</summary>
public sealed class StadiaAchievements : IAchievementPlatform
{
    public void Initialize()
    {
    }

    public void ConnectUser(Action<List<Achievement>>? callback)
    {
    }

    public bool IsAchieved(Achievement achievement) => false;

    /// <summary>
    /// Drops the grant without invoking the callback, so IsAchieved still returns false for this
    /// achievement afterwards.
    /// </summary>
    public void GrantAchievement(Achievement achievement, Action<bool>? callback)
    {
    }

    public void IncrementAchievementProgress(Achievement achievement, int amount)
    {
    }

    public void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback)
    {
    }

    public bool IsConnected() => false;
}
