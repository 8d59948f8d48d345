using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Holds a forwarder that stands on the object only while somebody listens.</summary>
internal struct ForwarderSlot<T> where T : EventForwarderBase
{
    private T? forwarder;

    /// <summary>The forwarder, if there is one.</summary>
    public readonly T? Current => forwarder.OrNull();

    public T Ensure(SceneObject owner) => forwarder = Current ?? owner.Get<T>() ?? owner.Add<T>();

    /// <summary>Called when a listener has gone.</summary>
    public void Release()
    {
        if (Current is not { SubscriberCount: <= 0 } idle) return;
        idle.Destroy();
        // It answers until the frame's end: a listener that comes before then needs a new one.
        forwarder = null;
    }
}
