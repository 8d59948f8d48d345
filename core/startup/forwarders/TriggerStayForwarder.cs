using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers in every physics step while a collider is inside a trigger of the object.</summary>
public sealed class TriggerStayForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collider> action = new();

    public event Action<SceneObject, Collider> TriggerStay
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnTriggerStay(Collider other) => action.Invoke(Object, other);
}
