using Engine;

namespace QuenbyCore.Utility;

/// <summary>Passes one callback of its object on to whoever wants to hear of it. Added on demand; whoever
/// adds it may also destroy it.</summary>
public abstract class EventForwarderBase : Component
{
    /// <summary>The handlers held, those of destroyed owners included until something drops them.</summary>
    public abstract int SubscriberCount { get; }
}
