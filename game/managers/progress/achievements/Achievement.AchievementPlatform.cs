public sealed partial class Achievement
{
    /// <summary>Platforms that store achievements. Each value is an index into an achievement's list of names on the platforms.</summary>
    public enum AchievementPlatform
    {
        None = 0,
        Logger = 1,
        Steamworks = 2,
        Origin = 3,
        PS4 = 4,
        IOS = 5,
        Android = 6,
        Stadia = 7,
        XboxLive = 8,
    }
}
