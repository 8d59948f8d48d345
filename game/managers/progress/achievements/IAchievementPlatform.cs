using System;
using System.Collections.Generic;

/// <summary>A service outside the game that stores the player's achievements.</summary>
public interface IAchievementPlatform
{
    void Initialize();

    /// <summary>Connects to the player's account. The callback receives the achievements stored there.</summary>
    void ConnectUser(Action<List<Achievement>>? callback);

    bool IsAchieved(Achievement achievement);
    void GrantAchievement(Achievement achievement, Action<bool>? callback);
    void IncrementAchievementProgress(Achievement achievement, int amount);
    void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback);
    bool IsConnected();
}
