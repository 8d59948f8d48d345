using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>What hangs can be cut.</summary>
public static class Targets
{
    /// <summary>Lets the sword hit a placed thing.</summary>
    /// <param name="scenery">The room.</param>
    /// <param name="thing">What is struck.</param>
    /// <param name="middle">The middle of what the blade has to meet, as seen from there.</param>
    /// <param name="size">How large that is.</param>
    /// <param name="effect">What flies off.</param>
    /// <param name="sound">What the blade sounds on; nothing where the thing has a voice of its own.</param>
    /// <param name="harmedBy">Which blows it minds, where a held one does something else than a light one.</param>
    public static Target Strikeable(this Scenery scenery, SceneObject thing, Vector3 middle, Vector3 size,
        StrikeEffect2 effect = StrikeEffect2.ParticleRedDrops, StrikeEffect2? sound = null,
        DamageType harmedBy = DamageType.PlayerSword | DamageType.PlayerWindupSword) =>
        new(thing, middle, size, effect, sound, harmedBy);

    /// <summary>An apple on its string at the height of the sword. Struck, it falls and bursts into a few orbs.</summary>
    public static Target HangingApple(this Scenery scenery, string name, Vector3 at, int orbs = 2)
    {
        var (apple, fall) = scenery.Hang(name, scenery.Apple(name, at), StrikeEffect2.SoundHitOrganic);
        if (orbs > 0) fall.Opened.Then(scenery.Spill(name + " orbs", at with { y = 0.3f }, orbs));
        return apple;
    }

    /// <summary>Anything else on a string.</summary>
    public static Target HangingThing(this Scenery scenery, string name, Card card, Vector3 at, StrikeEffect2 sound) =>
        scenery.Hang(name, scenery.Place(name, card, at), sound).Target;

    /// <summary>The first blow parts the string: the thing falls to the ground below, and the string goes up without it.</summary>
    private static (Target Target, Moving Fall) Hang(this Scenery scenery, string name, SceneObject thing, StrikeEffect2 sound)
    {
        var at = thing.Transform.Position;
        var thread = new Moving(scenery.Place(name + " string", new Card().String(default), at + Vector3.Up * 0.22f), Vector3.Up * 5f,
            there: 0.4f);
        var target = scenery.Strikeable(thing, default, new Vector3(0.9f, 1.4f, 0.9f), sound: sound).Once();
        // It tells over which place the thing hangs: there one has to stand.
        Cast.Shade(thing, 0.5f).Far = 3f;
        var fall = new Moving(thing, Vector3.Down * 0.75f, there: 0.3f).Ease(Interpolation.QuadraticEaseIn);
        target.Struck.Opens(fall).Opens(thread);
        return (target, fall);
    }

    /// <summary>Lets so many stars spring out of a place.</summary>
    public static Order Spill(this Scenery scenery, string name, Vector3 at, int count, bool hearts = false)
    {
        var spill = Machine.Part<OrbSpawnPingable>(null, name, at);
        spill.persistOrbs = true;
        spill.spawnInfos = [Orbs.Spill(hearts ? Orbs.Health : Orbs.Experience, 1f)];
        return Order.Number(spill, count);
    }

    /// <summary>Counts pushes, and answers when there have been enough; more than one answer may wait.</summary>
    public static Signal[] Count(this Scenery scenery, string name, Signal pushes, params int[] marks)
    {
        var counter = Machine.Part<PingableCounterMultipleTargets>(null, name);
        counter.targets = Array.ConvertAll(marks, static mark => new PingableCounterMultipleTargets.CounterTarget { counterTarget = mark });
        pushes.Then(Order.To(counter));
        return Array.ConvertAll(counter.targets, static target => new Signal(target.target));
    }

    /// <summary>Counts what the player has to complete: each push sounds a step higher, and the last mark is a fanfare.</summary>
    public static Signal[] CountAloud(this Scenery scenery, string name, Signal pushes, params int[] marks)
    {
        var reached = scenery.Count(name, pushes, marks);
        var bells = new SceneObject(name + " aloud");
        pushes.Then(bells.Sign("CountStep"));
        reached[^1].Then(bells.Sign("CountDone").After(0.3f));
        return reached;
    }
}
