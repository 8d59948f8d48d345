namespace Engine;

/// <summary>A flat joint; the world has depth, so there are none.</summary>
public abstract class Joint2D : Component;
