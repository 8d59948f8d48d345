namespace Engine;

/// <summary>A flat contact; the world has depth, so nothing raises it.</summary>
public sealed class Collision2D;
