using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Adds rewards, counters, and objects that the sword can hit.</summary>
public static class Targets
{
    /// <summary>Makes an object react to hits of the sword.</summary>
    /// <param name="middle">Centre of the area that the blade must hit, relative to the object.</param>
    /// <param name="size">Size of this area.</param>
    /// <param name="effect">Particle effect of a hit.</param>
    /// <param name="sound">Sound effect of a hit; null for objects that play their own sound.</param>
    /// <param name="harmedBy">The types of damage to which the object reacts. By default, both normal and charged sword attacks.</param>
    public static Target Strikeable(this Scenery scenery, SceneObject thing, Vector3 middle, Vector3 size,
        StrikeEffect2 effect = StrikeEffect2.ParticleRedDrops, StrikeEffect2? sound = null,
        DamageType harmedBy = DamageType.PlayerSword | DamageType.PlayerWindupSword) =>
        new(thing, middle, size, effect, sound, harmedBy);

    /// <summary>
    /// Adds an apple that hangs from a string within reach of the sword. When hit, it falls and releases the given number of experience
    /// stars.
    /// </summary>
    public static Target HangingApple(this Scenery scenery, string name, Vector3 at, int orbs = 2)
    {
        var (apple, fall) = scenery.Hang(name, scenery.Apple(name, at), StrikeEffect2.SoundHitOrganic);
        if (orbs > 0) fall.Opened.Then(scenery.Spill(name + " orbs", at with { y = 0.3f }, orbs));
        return apple;
    }

    /// <summary>Adds an object that hangs from a string. It falls when the sword hits it.</summary>
    public static Target HangingThing(this Scenery scenery, string name, Card card, Vector3 at, StrikeEffect2 sound) =>
        scenery.Hang(name, scenery.Place(name, card, at), sound).Target;

    /// <summary>Makes an object react to the first hit: the string is cut, the object falls, and the string is pulled up.</summary>
    private static (Target Target, Moving Fall) Hang(this Scenery scenery, string name, SceneObject thing, StrikeEffect2 sound)
    {
        var at = thing.Transform.Position;
        var thread = new Moving(scenery.Place(name + " string", new Card().String(default), at + Vector3.Up * 0.22f), Vector3.Up * 5f,
            there: 0.4f);
        var target = scenery.Strikeable(thing, default, new Vector3(0.9f, 1.4f, 0.9f), sound: sound).Once();
        // The shadow on the ground shows where the hero must stand to hit the object.
        Cast.Shade(thing, 0.5f).Far = 3f;
        var fall = new Moving(thing, Vector3.Down * 0.75f, there: 0.3f).Ease(Interpolation.QuadraticEaseIn);
        target.Struck.Opens(fall).Opens(thread);
        return (target, fall);
    }

    /// <summary>Creates an order that releases experience stars or hearts at a position.</summary>
    public static Order Spill(this Scenery scenery, string name, Vector3 at, int count, bool hearts = false)
    {
        var spill = Machine.Part<OrbSpawnPingable>(null, name, at);
        spill.persistOrbs = true;
        spill.spawnInfos = [Orbs.Spill(hearts ? Orbs.Health : Orbs.Experience, 1f)];
        return Order.Number(spill, count);
    }

    /// <summary>
    /// Counts how often a signal is raised. Returns one signal for each given number, which is raised when the count reaches it.
    /// </summary>
    public static Signal[] Count(this Scenery scenery, string name, Signal pushes, params int[] marks) =>
        scenery.Count(name, pushes, out _, marks);

    /// <summary>Like the other overload, but also returns the counter, for components that show its number.</summary>
    public static Signal[] Count(this Scenery scenery, string name, Signal pushes, out PingableCounterMultipleTargets counter,
        params int[] marks)
    {
        counter = Machine.Part<PingableCounterMultipleTargets>(null, name);
        counter.targets = Array.ConvertAll(marks, static mark => new PingableCounterMultipleTargets.CounterTarget { counterTarget = mark });
        pushes.Then(Order.To(counter));
        return Array.ConvertAll(counter.targets, static target => new Signal(target.target));
    }

    /// <summary>Like <see cref="Count"/>, but audible: each step plays a higher note, and the last number a fanfare.</summary>
    public static Signal[] CountAloud(this Scenery scenery, string name, Signal pushes, params int[] marks)
    {
        var reached = scenery.Count(name, pushes, marks);
        var bells = new SceneObject(name + " aloud");
        pushes.Then(bells.Sign("CountStep"));
        reached[^1].Then(bells.Sign("CountDone").After(0.3f));
        return reached;
    }
}
