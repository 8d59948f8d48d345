using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when the object is no longer visible to any camera.</summary>
public sealed class BecameInvisibleForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> BecameInvisible
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnBecameInvisible() => action.Invoke(Object);
}
