using Engine;

/// <summary>Marks a part of a tentacle at which blows count for the whole of it; <see cref="HarmableManager"/> passes them on.</summary>
public sealed class RatacleColliderPropagator : Component;
