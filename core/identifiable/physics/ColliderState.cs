namespace QuenbyCore.Identifiable;

/// <summary>What a collider is to others. Saves hold these numbers.</summary>
public enum ColliderState
{
    Disabled = 0,
    EnabledCollider = 1,
    EnabledTrigger = 2,
}
