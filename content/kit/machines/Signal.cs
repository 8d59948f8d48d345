using System;

namespace Vimbrel.Content;

/// <summary>
/// An event in a room, for example that a plate is pressed or a lid is open. Connected orders are carried out in the order in which they
/// were added.
/// </summary>
public sealed class Signal(BehaviourTriggerCollection output)
{
    /// <summary>Connects orders to the signal.</summary>
    public Signal Then(params ReadOnlySpan<Order> orders)
    {
        foreach (var order in orders) output.Add(order.ToWire());
        return this;
    }

    public Signal Opens(Moving thing, float after = 0f) => Then(thing.Open.After(after));
    public Signal Closes(Moving thing, float after = 0f) => Then(thing.Close.After(after));
    public Signal Stops(Moving thing) => Then(thing.Stop);
}
