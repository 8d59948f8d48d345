/*
 * Relays the engine's OnPreRender callback to the subscribers held in a SafeAction, passing the
 * forwarder's own Object, and reports their number through SubscriberCount.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers before a camera on the object renders.</summary>
public sealed class PreRenderForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> PreRender
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnPreRender() => action.Invoke(Object);
}
