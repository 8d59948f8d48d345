using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers for each camera that is about to render the object.</summary>
public sealed class WillRenderObjectForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> WillRenderObject
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnWillRender() => action.Invoke(Object);
}
