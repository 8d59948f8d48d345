/*
 * Groups achievement records; OriginAchievements flattens the groups into one list.
 */
namespace QuenbyCore.Platforms;

public sealed class AchievementSet
{
    public AchievementT[] Achievement = [];
}
