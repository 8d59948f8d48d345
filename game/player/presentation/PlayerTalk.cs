/// <summary>The hero's mouth and hands while he talks.</summary>
public sealed class PlayerTalk : TalkingAnimator;
