namespace QuenbyCore.Platforms;

/// <summary>An achievement and its progress in the store's client.</summary>
public sealed class AchievementT
{
    public int Progress;
    public int Total;
    public string Id = "";
}
