using Engine;

/// <summary>What the player feels in his hands.</summary>
public sealed class PlayerVibration : Component;
