using Engine;

/// <summary>Does nothing; old levels still carry it.</summary>
public sealed class LocalPositionInterpolatee : Component;
