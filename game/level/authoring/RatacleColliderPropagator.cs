using Engine;

/// <summary>Marks a part of a tentacle on which hits count for the whole. <see cref="HarmableManager"/> passes them on.</summary>
public sealed class RatacleColliderPropagator : Component;
