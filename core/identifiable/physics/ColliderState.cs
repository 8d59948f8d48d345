namespace QuenbyCore.Identifiable;

/// <summary>The state of a collider. Save games contain the numbers.</summary>
public enum ColliderState
{
    Disabled = 0,
    EnabledCollider = 1,
    EnabledTrigger = 2,
}
