using Engine;

namespace QuenbyCore.Utility;

/// <summary>Forwards one callback of its object to subscribers. Added on demand; the code that adds it may also destroy it.</summary>
public abstract class EventForwarderBase : Component
{
    /// <summary>The number of handlers, including those of destroyed objects that haven't been removed yet.</summary>
    public abstract int SubscriberCount { get; }
}
