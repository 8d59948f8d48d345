using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers in every physics step while a collider touches the object.</summary>
public sealed class CollisionStayForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collision> action = new();

    public event Action<SceneObject, Collision> CollisionStay
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnCollisionStay(Collision collision) => action.Invoke(Object, collision);
}
