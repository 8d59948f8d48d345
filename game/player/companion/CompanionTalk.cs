/// <summary>The companion's mouth.</summary>
public sealed class CompanionTalk : TalkingAnimator;
