namespace Engine;

/// <summary>What a character controller meets on its way. The game asks by queries instead, so nothing raises it.</summary>
public sealed class ControllerHit;
