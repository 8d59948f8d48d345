using System;
using System.Collections.Generic;

/// <summary>Somebody outside the game who keeps the player's achievements.</summary>
public interface IAchievementPlatform
{
    void Initialize();

    /// <summary>The callback hears what the platform knows of the player.</summary>
    void ConnectUser(Action<List<Achievement>>? callback);

    bool IsAchieved(Achievement achievement);
    void GrantAchievement(Achievement achievement, Action<bool>? callback);
    void IncrementAchievementProgress(Achievement achievement, int amount);
    void SetAchievementProgress(Achievement achievement, int progress, Action<bool>? callback);
    bool IsConnected();
}
