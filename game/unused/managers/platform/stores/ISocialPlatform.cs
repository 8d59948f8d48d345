using System;

namespace Achievements.Platforms;

/// <summary>The achievement service of a mobile store, implemented by builds for that store.</summary>
public interface ISocialPlatform
{
    bool IsAuthenticated { get; }
    void Authenticate(Action<bool> callback);
    void LoadAchievements(Action<PlatformAchievement[]> callback);
    void Report(PlatformAchievement achievement);
    void ShowAchievementsUI();
}
