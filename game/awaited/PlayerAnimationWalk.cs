using Engine;

public sealed class PlayerAnimationWalk : Component;
