using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when the object becomes visible to a camera.</summary>
public sealed class BecameVisibleForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> BecameVisible
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnBecameVisible() => action.Invoke(Object);
}
