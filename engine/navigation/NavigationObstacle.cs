namespace Engine;

/// <summary>A circle around its object that agents go round. Triangles, nearest points and traces do not change.</summary>
public sealed class NavigationObstacle : Component
{
    [field: Serialized]
    public float Radius { get; set; } = 0.5f;

    protected internal override void OnEnabled() => NavigationAgents.Add(this);
    protected internal override void OnDisabled() => NavigationAgents.Remove(this);
}
