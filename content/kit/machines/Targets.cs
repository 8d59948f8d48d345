using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>What hangs can be cut.</summary>
public static class Targets
{
    /// <summary>Lets the sword hit a placed thing.</summary>
    public static Target Strikeable(this Scenery scenery, SceneObject thing, Vector3 middle, Vector3 size, StrikeEffect2 effect = StrikeEffect2.ParticleRedDrops) => new(thing, middle, size, effect);

    /// <summary>An apple on its string at the height of the sword. Struck, it falls and bursts into a few orbs; the string goes up without it.</summary>
    public static (Target Apple, Moving Fall) HangingApple(this Scenery scenery, string name, Vector3 at, int orbs = 2)
    {
        var holder = new SceneObject(name + " thread") { Transform = { Position = at } };
        var apple = scenery.Apple(name, default, under: holder.Transform);
        var thread = new Moving(scenery.Place(name + " string", new Card().String(default), new Vector3(0f, 0.22f, 0f), 0f, holder.Transform), Vector3.Up * 5f, there: 0.4f);
        var target = scenery.Strikeable(apple, default, new Vector3(0.9f, 1.4f, 0.9f)).Once();
        var fall = new Moving(apple, Vector3.Down * (at.y - 0.2f), there: 0.3f).Ease(Interpolation.QuadraticEaseIn);
        target.Struck.Opens(fall).Opens(thread);
        if (orbs > 0) fall.Opened.Then(scenery.Spill(name + " orbs", at with { y = 0.3f }, orbs));
        return (target, fall);
    }

    /// <summary>Lets so many stars spring out of a place.</summary>
    public static Order Spill(this Scenery scenery, string name, Vector3 at, int count, bool hearts = false)
    {
        var spill = Machine.Part<OrbSpawnPingable>(null, name, at);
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
}
