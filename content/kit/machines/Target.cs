using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>What the sword can hit: a thing on its string, a bag, a bell.</summary>
public sealed class Target : Machine
{
    private readonly HitableStateBehaviour hit;

    internal Target(SceneObject thing, Vector3 middle, Vector3 size, StrikeEffect2 effect, StrikeEffect2? sound,
        DamageType harmedBy) : base(thing)
    {
        var box = thing.Add<BoxCollider>();
        // Nobody bumps into it: only blades notice.
        (box.Center, box.Size, box.IsTrigger) = (middle, size, true);
        thing.Layer = GameLayers.Agent;
        hit = thing.Add<HitableStateBehaviour>();
        (hit.isActive, hit.harmedBy, hit.colliders) = (true, harmedBy, [box]);
        foreach (var felt in (ReadOnlySpan<StrikeEffect2>)[effect, sound ?? effect, StrikeEffect2.HitSpark, StrikeEffect2.Vibration])
            hit.strikeEffects2.SetBit((int)felt, true);
    }

    public Signal Struck => new(hit.targets);

    /// <summary>The first blow is the last one that it minds.</summary>
    public Target Once()
    {
        Struck.Then(Rest);
        return this;
    }

    /// <summary>It minds no blow until something wakes it.</summary>
    public Target Asleep()
    {
        hit.isActive = false;
        return this;
    }

    public Order Wake => Order.Switch(hit, true);
    public Order Rest => Order.Switch(hit, false);
}
