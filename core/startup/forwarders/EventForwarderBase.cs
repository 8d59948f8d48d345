using Engine;

namespace QuenbyCore.Utility;

/// <summary>Forwards one callback of its object to subscribers. Added on demand, and possibly destroyed, by other code.</summary>
public abstract class EventForwarderBase : Component
{
    /// <summary>Includes handlers of destroyed objects that haven't been removed yet.</summary>
    public abstract int SubscriberCount { get; }
}
