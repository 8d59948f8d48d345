using Engine;

/// <summary>Keeps the display within what a screen really shows.</summary>
public sealed class SafeZone : Component;
