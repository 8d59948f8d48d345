using Engine;

/// <summary>Marks what walkers can be led over.</summary>
public sealed class NavigatableCollider : Component;
