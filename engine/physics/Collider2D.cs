namespace Engine;

/// <summary>A flat collider; the world has depth, so there are none.</summary>
public abstract class Collider2D : Component;
