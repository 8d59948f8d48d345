namespace Engine;

/// <summary>Placeholder type for two-dimensional contacts. The engine is three-dimensional and never reports any.</summary>
public sealed class Collision2D;
