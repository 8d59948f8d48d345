using Engine;

namespace Vimbrel.Content;

/// <summary>Adds areas that spiders defend.</summary>
public static class Lairs
{
    /// <summary>Seconds during which the spiders' threads are visible before the spiders descend.</summary>
    private const float Notice = 2f;

    /// <summary>
    /// Adds an area in which spiders descend two seconds after the hero first enters it. When he leaves, they climb up again; when he
    /// returns, they descend again.
    /// </summary>
    /// <param name="low">Lowest corner of the area.</param>
    /// <param name="high">Highest corner of the area.</param>
    /// <param name="at">Position at which the spiders land.</param>
    /// <param name="kinds">Templates of the spiders, used in rotation.</param>
    public static SpiderSpawnPingable Lair(this Scenery scenery, string name, Vector3 low, Vector3 high, Vector3 at, int count,
        params Spider[] kinds)
    {
        var ground = scenery.Area(name, low, high);
        var spawner = Below<SpiderSpawnPingable>(ground, "Spiders");
        spawner.Transform.Position = at;
        (spawner.spiderTemplates, spawner.radius) = (kinds, count > 1 ? 3f : 1.5f);
        spawner.Object.Add<HomeArea>().radius = 4f;

        // If the hero leaves before the spiders descend, no spiders appear, and his next visit counts as the first one.
        var first = Below<PingableRelay>(ground, "First visit");
        new Signal(first.targets).Then(Order.Number(spawner, count).After(Notice), Order.Switch(first, false).After(Notice));
        ground.Begins.Then(Order.To(first), Order.Switch(spawner, false));
        ground.Ends.Then(Order.Reset(first), Order.Switch(spawner, true));
        return spawner;
    }

    /// <summary>
    /// Creates a switch that keeps the hero in combat mode while it is on. The switch counts as an enemy, so it is far below the floor,
    /// where the hero's attacks aren't aimed at it.
    /// </summary>
    public static CombatPingable Fight(string name) => Machine.Part<CombatPingable>(null, name, Vector3.Down * 20f);

    private static T Below<T>(Machine holder, string name) where T : Component
    {
        var thing = new SceneObject($"{holder.Object.Name}: {name}");
        thing.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        return thing.Add<T>();
    }
}
