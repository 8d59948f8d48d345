using Engine;

/// <summary>Has no function. Still referenced by old levels.</summary>
public sealed class LocalPositionInterpolatee : Component;
