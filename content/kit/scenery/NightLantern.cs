using Engine;

namespace Vimbrel.Content;

/// <summary>A lantern in the dark that can be kindled and put out, and its light on the ground with it.</summary>
public sealed class NightLantern(SceneObject post, EnablePingable wick, ProjectorPingable pool) : Machine(post)
{
    public Order[] Kindle => [Order.Switch(wick, true), Order.Switch(pool, true)];
    public Order[] PutOut => [Order.Switch(wick, false), Order.Switch(pool, false)];
}
