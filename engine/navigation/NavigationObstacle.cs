namespace Engine;

/// <summary>A circle around its object that agents go round.</summary>
public sealed class NavigationObstacle : Component
{
    [field: Serialized]
    public float Radius { get; set; } = 0.5f;
}
