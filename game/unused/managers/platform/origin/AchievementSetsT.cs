namespace QuenbyCore.Platforms;

/// <summary>All achievements that the client knows.</summary>
public sealed class AchievementSetsT
{
    public AchievementSet[] AchievementSet = [];
}
