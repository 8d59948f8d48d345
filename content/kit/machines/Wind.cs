namespace Vimbrel.Content;

/// <summary>A wind that blows until it is stopped.</summary>
public sealed class Wind(PushField air, ParticleSystemPingable streaks) : Machine(air.Object)
{
    public Order[] Blow => [Order.Switch(air, true), Order.Switch(streaks, true)];
    public Order[] Rest => [Order.Switch(air, false), Order.Switch(streaks, false)];
}
