/*
 * Takes a ribbon from the pool, attaches it to a parent, notes the attack number and the time, and
 * starts it. Free stops the ribbon again.
 */
using Engine;

/// <summary>A pooled ribbon that stores which attack created it.</summary>
public sealed class WeaponTrailPoolable : Component, IPoolable
{
    public RibbonTrail trail = null!;
    [ReadOnly] public int attackNumber;
    [ReadOnly] public float creationTime;
    [ReadOnly] public float trailWidth;

    public static WeaponTrailPoolable? AddWeaponTrail(WeaponTrailPoolable template, Transform parent, int attackNumber)
    {
        // Passes on a failed allocation as null, so callers must expect to get no ribbon.
        if (PoolManager.Allocate(template) is not { } added) return null;
        added.Transform.SetParent(parent, keepWorldPlacement: false);
        (added.Transform.LocalPosition, added.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        (added.creationTime, added.attackNumber) = (Time.Now, attackNumber);
        added.trail.Activate();
        // Copies the width at the start; later changes to the ribbon's width don't show up here.
        added.trailWidth = added.trail.Width;
        return added;
    }

    public void Allocate()
    {
    }

    public void Free() => trail.Deactivate();
}
