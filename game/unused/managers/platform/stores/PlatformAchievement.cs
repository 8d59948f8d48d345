namespace Achievements.Platforms;

/// <summary>An achievement and its progress in a mobile store.</summary>
public sealed class PlatformAchievement(string id)
{
    public string Id => id;

    /// <summary>Progress from 0 to 100 percent.</summary>
    public double PercentCompleted { get; set; }

    public bool IsCompleted { get; set; }
}
