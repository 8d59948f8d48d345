using Engine;

namespace QuenbyCore.Utility;

/// <summary>
/// Forwards one callback of its object to subscribers. Other code adds this component when it is first needed, and may also destroy it.
/// </summary>
public abstract class EventForwarderBase : Component
{
    /// <summary>The number of subscribers, including handlers of destroyed objects that haven't been removed yet.</summary>
    public abstract int SubscriberCount { get; }
}
