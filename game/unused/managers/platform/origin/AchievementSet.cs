namespace QuenbyCore.Platforms;

/// <summary>Those of one game.</summary>
public sealed class AchievementSet
{
    public AchievementT[] Achievement = [];
}
