using Engine;

/// <summary>Shows that the game is being saved.</summary>
public sealed class SavingIndicator : Component;
