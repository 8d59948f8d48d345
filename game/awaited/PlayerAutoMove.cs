using Engine;

public sealed class PlayerAutoMove : Component;
