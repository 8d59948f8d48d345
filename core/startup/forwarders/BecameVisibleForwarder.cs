using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Raised when a camera begins to see the object.</summary>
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
