namespace Engine;

/// <summary>Placeholder type for two-dimensional colliders. The engine is three-dimensional and has none.</summary>
public abstract class Collider2D : Component;
