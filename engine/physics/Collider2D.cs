namespace Engine;

/// <summary>Placeholder for two-dimensional colliders, which the engine doesn't have.</summary>
public abstract class Collider2D : Component;
