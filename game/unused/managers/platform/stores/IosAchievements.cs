/*
 * Passes its store on to SocialAchievements and inherits the behaviour unchanged.
 */
namespace Achievements.Platforms;

public sealed class IosAchievements(ISocialPlatform store) : SocialAchievements(store);
