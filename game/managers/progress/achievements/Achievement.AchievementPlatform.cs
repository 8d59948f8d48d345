public sealed partial class Achievement
{
    /// <summary>Who keeps achievements; the number is the place of his name for each.</summary>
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
