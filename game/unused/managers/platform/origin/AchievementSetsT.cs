namespace QuenbyCore.Platforms;

/// <summary>All achievements that the store's client returns.</summary>
public sealed class AchievementSetsT
{
    public AchievementSet[] AchievementSet = [];
}
