/*
 * Record of one achievement, matched by Id and updated by SocialAchievements.
 */
namespace Achievements.Platforms;

public sealed class PlatformAchievement(string id)
{
    public string Id => id;

    /// <summary>From 0 to 100 percent.</summary>
    public double PercentCompleted { get; set; }

    public bool IsCompleted { get; set; }
}
