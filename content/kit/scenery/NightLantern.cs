using Engine;

namespace Vimbrel.Content;

/// <summary>A lantern in the dark that can be kindled and put out.</summary>
public sealed class NightLantern(SceneObject post, EnablePingable wick) : Machine(post)
{
    public Order Kindle => Order.Switch(wick, true);
    public Order PutOut => Order.Switch(wick, false);
}
