using Engine;

/// <summary>Marks colliders on which scripted characters can walk.</summary>
public sealed class NavigatableCollider : Component;
