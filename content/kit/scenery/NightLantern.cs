using Engine;

namespace Vimbrel.Content;

/// <summary>A lantern with its light on the ground. It can be lit.</summary>
public sealed class NightLantern(SceneObject post, EnablePingable wick, ProjectorPingable pool) : Machine(post)
{
    public Order[] Kindle => [Order.Switch(wick, true), Order.Switch(pool, true)];
}
