using Engine;

namespace Vimbrel.Content;

/// <summary>Ground that belongs to spiders.</summary>
public static class Lairs
{
    /// <summary>How long their threads glint before they come down.</summary>
    private const float Notice = 2f;

    /// <summary>
    /// They come down two seconds after the hero has stepped onto their ground for the first time. Whoever leaves it sees them climb up
    /// again, and meets them when he comes back.
    /// </summary>
    /// <param name="scenery">The level.</param>
    /// <param name="name">Its name.</param>
    /// <param name="low">The lowest corner of their ground.</param>
    /// <param name="high">The highest one.</param>
    /// <param name="at">Where they land.</param>
    /// <param name="count">How many.</param>
    /// <param name="kinds">Who comes, in turn.</param>
    public static SpiderSpawnPingable Lair(this Scenery scenery, string name, Vector3 low, Vector3 high, Vector3 at, int count,
        params Spider[] kinds)
    {
        var ground = scenery.Area(name, low, high);
        var spawner = Below<SpiderSpawnPingable>(ground, "Spiders");
        spawner.Transform.Position = at;
        (spawner.spiderTemplates, spawner.radius) = (kinds, count > 1 ? 3f : 1.5f);
        spawner.Object.Add<HomeArea>().radius = 4f;

        // Who is gone before they land meets nobody, and has a first time still to come.
        var first = Below<PingableRelay>(ground, "First visit");
        new Signal(first.targets).Then(Order.Number(spawner, count).After(Notice), Order.Switch(first, false).After(Notice));
        ground.Begins.Then(Order.To(first), Order.Switch(spawner, false));
        ground.Ends.Then(Order.Reset(first), Order.Switch(spawner, true));
        return spawner;
    }

    /// <summary>As long as it is on the hero is in a fight. It stands far below the floor, or his blows would turn to it.</summary>
    public static CombatPingable Fight(string name) => Machine.Part<CombatPingable>(null, name, Vector3.Down * 20f);

    private static T Below<T>(Machine holder, string name) where T : Component
    {
        var thing = new SceneObject($"{holder.Object.Name}: {name}");
        thing.Transform.SetParent(holder.Transform, keepWorldPlacement: false);
        return thing.Add<T>();
    }
}
