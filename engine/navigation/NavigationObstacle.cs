namespace Engine;

/// <summary>A circular obstacle around its object that agents avoid. The navmesh and queries on it aren't affected.</summary>
public sealed class NavigationObstacle : Component
{
    [field: Serialized]
    public float Radius { get; set; } = 0.5f;

    protected internal override void OnEnabled() => NavigationAgents.Add(this);
    protected internal override void OnDisabled() => NavigationAgents.Remove(this);
}
