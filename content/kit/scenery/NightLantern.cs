using Engine;

namespace Vimbrel.Content;

/// <summary>A lantern that can be lit, and the light that it casts on the ground.</summary>
public sealed class NightLantern(SceneObject post, EnablePingable wick, ProjectorPingable pool) : Machine(post)
{
    public Order[] Kindle => [Order.Switch(wick, true), Order.Switch(pool, true)];
}
