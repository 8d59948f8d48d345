namespace Engine;

/// <summary>Placeholder for two-dimensional joints, which the engine doesn't have.</summary>
public abstract class Joint2D : Component;
