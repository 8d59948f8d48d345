using Engine;

/// <summary>A pooled ribbon that follows a point on a character who dodges, jumps or spins.</summary>
public sealed class DodgeTrail : Component, IPoolable
{
    public RibbonTrail? trail;

    /// <summary>Takes a ribbon from the pool, attaches it to a point and starts it.</summary>
    public static DodgeTrail? AddDodgeTrail(DodgeTrail? template, Transform? parent)
    {
        if (!template.Exists() || PoolManager.Allocate(template) is not { } added) return null;
        added.Transform.SetParent(parent, keepWorldPlacement: false);
        (added.Transform.LocalPosition, added.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        added.trail.OrNull()?.Activate();
        return added;
    }

    public void Allocate()
    {
    }

    public void Free() => trail.OrNull()?.Deactivate();
}
