namespace Achievements.Platforms;

/// <summary>The same on that system.</summary>
public sealed class IosAchievements(ISocialPlatform store) : SocialAchievements(store);
