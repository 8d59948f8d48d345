namespace QuenbyCore.Platforms;

/// <summary>The achievements of one game in the store.</summary>
public sealed class AchievementSet
{
    public AchievementT[] Achievement = [];
}
