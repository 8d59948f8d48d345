/*
 * Turns an accepted hit into an impulse. On start the object registers itself and its colliders
 * with HarmableManager, and ReceiveDamage then pushes the rigid body along the forward axis of the
 * damage source.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>Makes its object fly away when it is hit.</summary>
public sealed class ApplyForceAtPointHarmable : Component, IHarmable, IEnableable
{
    public bool isActive;
    public RigidBody? rigidbody;
    public Collider[] colliders = [];
    public float force = 50f;
    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));
    public DamageType harmedBy;

    public bool IsHarmable => isActive;
    public BitStringEnumMask StrikeEffects => strikeEffects2;
    public Bounds Bounds => colliders.GetBounds();

    public bool IsActive
    {
        get => isActive;
        set => isActive = value;
    }

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        // One flag shared with harmedBy is enough. The hit still counts as received when there is
        // no source or body to push.
        if (!isActive || (damageType & harmedBy) == 0) return false;
        if (source.Exists()) rigidbody.OrNull()?.AddImpulse(source.Transform.Forward * force);
        return true;
    }

    protected override void OnStart() => HarmableManager.Add(this, colliders);
}
