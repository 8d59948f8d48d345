using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers once when the object or this component is destroyed.</summary>
public sealed class DestroyForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> DestroyEvent
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnDestroyed() => action.Invoke(Object);
}
