/*
 * Registers its colliders with HarmableManager and accepts each hit without using the amount,
 * source or type of damage; a hit only refreshes Bounds if the object has moved since they were
 * last measured.
 */
using Engine;
using QuenbyCore.Utility;

/// <summary>An object that shows the effects of a hit, but isn't damaged.</summary>
public sealed class Hitable : Component, IHarmable
{
    /// <summary>
    /// Squared distance, which saves a square root: 1e-10 means that movements shorter than 0.00001
    /// units count as rest.
    /// </summary>
    private const float SquareRest = 1e-10f;

    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));
    public DamageType damageSources = (DamageType)(-1);

    public Collider[] colliders = [];

    private Vector3 lastPosition;

    public bool IsHarmable => true;
    public BitStringEnumMask StrikeEffects => strikeEffects2;

    /// <summary>The colliders' bounds, calculated at the first hit after each movement.</summary>
    public Bounds Bounds { get; private set; }

    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        var position = Transform.Position;
        if ((position - lastPosition).SqrLength < SquareRest) return true;
        Bounds = colliders.GetBounds();
        // Stored only when the bounds are measured, so that slow movements add up until they pass
        // the threshold.
        lastPosition = position;
        return true;
    }

    protected override void OnCreated()
    {
        if (colliders.Length == 0) this.Warning("{0} has no colliders defined.", Name);
    }

    protected override void OnStart()
    {
        HarmableManager.Add(this, colliders);
        PlayerManager.StrikeEffect?.PreAllocateStrikeEffect(strikeEffects2, 1);
    }
}
