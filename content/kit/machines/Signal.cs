using System;

namespace Vimbrel.Content;

/// <summary>Something that happens in a room: a plate goes down, a lid is up. What hangs on it follows in the
/// order in which it was hung up.</summary>
public sealed class Signal(BehaviourTriggerCollection output)
{
    /// <summary>Tells machines what to do when it happens.</summary>
    public Signal Then(params ReadOnlySpan<Order> orders)
    {
        foreach (var order in orders) output.Add(order.ToWire());
        return this;
    }

    public Signal Opens(Moving thing, float after = 0f) => Then(thing.Open.After(after));
    public Signal Closes(Moving thing, float after = 0f) => Then(thing.Close.After(after));
    public Signal Stops(Moving thing) => Then(thing.Stop);
}
