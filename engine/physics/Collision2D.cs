namespace Engine;

/// <summary>Placeholder for two-dimensional contacts, which the engine never reports.</summary>
public sealed class Collision2D;
