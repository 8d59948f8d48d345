using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when a collider enters a trigger of the object.</summary>
public sealed class TriggerEnterForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collider> action = new();

    public event Action<SceneObject, Collider> TriggerEnter
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnTriggerEnter(Collider other) => action.Invoke(Object, other);
}
