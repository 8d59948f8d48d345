namespace QuenbyCore.Identifiable;

/// <summary>Save games contain these numbers.</summary>
public enum ColliderState
{
    Disabled = 0,
    EnabledCollider = 1,
    EnabledTrigger = 2,
}
