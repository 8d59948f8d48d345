using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when a collider leaves a trigger of the object.</summary>
public sealed class TriggerExitForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collider> action = new();

    public event Action<SceneObject, Collider> TriggerExit
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnTriggerExit(Collider other) => action.Invoke(Object, other);
}
