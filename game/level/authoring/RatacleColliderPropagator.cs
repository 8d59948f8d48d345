using Engine;

/// <summary>
/// Marks a part of a tentacle on which hits count for the whole tentacle. <see cref="HarmableManager"/> passes these hits on.
/// </summary>
public sealed class RatacleColliderPropagator : Component;
