using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Holds an event forwarder that exists on the object only while it has subscribers.</summary>
internal struct ForwarderSlot<T> where T : EventForwarderBase
{
    private T? forwarder;

    public readonly T? Current => forwarder.OrNull();

    public T Ensure(SceneObject owner) => forwarder = Current ?? owner.Get<T>() ?? owner.Add<T>();

    /// <summary>Removes the forwarder if it has no subscribers left. Called after each unsubscription.</summary>
    public void Release()
    {
        if (Current is not { SubscriberCount: <= 0 } idle) return;
        idle.Destroy();
        // Cleared, because the destroyed forwarder stays usable until the end of the frame, and a new subscriber needs a new forwarder.
        forwarder = null;
    }
}
