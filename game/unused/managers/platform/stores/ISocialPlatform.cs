using System;

namespace Achievements.Platforms;

/// <summary>A mobile store's own achievements. A build for such a store brings one along.</summary>
public interface ISocialPlatform
{
    bool IsAuthenticated { get; }
    void Authenticate(Action<bool> callback);
    void LoadAchievements(Action<PlatformAchievement[]> callback);
    void Report(PlatformAchievement achievement);
    void ShowAchievementsUI();
}
