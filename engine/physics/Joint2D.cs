namespace Engine;

/// <summary>Placeholder type for two-dimensional joints. The engine is three-dimensional and has none.</summary>
public abstract class Joint2D : Component;
