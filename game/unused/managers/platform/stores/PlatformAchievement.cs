namespace Achievements.Platforms;

/// <summary>An achievement as a store counts it.</summary>
public sealed class PlatformAchievement(string id)
{
    public string Id => id;

    /// <summary>0 to 100.</summary>
    public double PercentCompleted { get; set; }

    public bool IsCompleted { get; set; }
}
