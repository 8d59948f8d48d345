using Engine;

/// <summary>Knows where a dodge that has begun will take the hero.</summary>
public sealed class PlayerDodgePrediction : Component;
