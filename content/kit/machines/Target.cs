using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>An object that the sword can hit, such as a hanging apple, a sack or a bell.</summary>
public sealed class Target : Machine
{
    private readonly HitableStateBehaviour hit;

    internal Target(SceneObject thing, Vector3 middle, Vector3 size, StrikeEffect2 effect, StrikeEffect2? sound,
        DamageType harmedBy) : base(thing)
    {
        var box = thing.Add<BoxCollider>();
        // Only the sword detects this collider; it doesn't block movement.
        box.Center = middle;
        box.Size = size;
        box.IsTrigger = true;
        thing.Layer = GameLayers.Agent;
        hit = thing.Add<HitableStateBehaviour>();
        hit.isActive = true;
        hit.harmedBy = harmedBy;
        hit.colliders = [box];
        foreach (var felt in (ReadOnlySpan<StrikeEffect2>)[effect, sound ?? effect, StrikeEffect2.HitSpark, StrikeEffect2.Vibration])
            hit.strikeEffects2.SetBit((int)felt, true);
    }

    public Signal Struck => new(hit.targets);

    /// <summary>Makes the target react only to the first hit.</summary>
    public Target Once()
    {
        Struck.Then(Rest);
        return this;
    }

    /// <summary>Makes the target ignore hits until the order <see cref="Wake"/> is carried out.</summary>
    public Target Asleep()
    {
        hit.isActive = false;
        return this;
    }

    public Order Wake => Order.Switch(hit, true);
    public Order Rest => Order.Switch(hit, false);
}
