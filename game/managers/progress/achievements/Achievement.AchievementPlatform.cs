public sealed partial class Achievement
{
    /// <summary>Platforms that store achievements. The values are indices into an achievement's list of platform names.</summary>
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
