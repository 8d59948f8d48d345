/*
 * Response to QueryAchievements, whose sets OriginAchievements merges before matching identifiers.
 */
namespace QuenbyCore.Platforms;

public sealed class AchievementSetsT
{
    public AchievementSet[] AchievementSet = [];
}
