namespace QuenbyCore.Platforms;

/// <summary>One achievement as the client counts it.</summary>
public sealed class AchievementT
{
    public int Progress;
    public int Total;
    public string Id = "";
}
