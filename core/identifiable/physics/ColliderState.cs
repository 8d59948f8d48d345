namespace QuenbyCore.Identifiable;

/// <summary>Whether a collider is enabled, and whether it is a trigger. Save games contain the numeric values.</summary>
public enum ColliderState
{
    Disabled = 0,
    EnabledCollider = 1,
    EnabledTrigger = 2,
}
