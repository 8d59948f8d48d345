using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when a collider starts touching the object.</summary>
public sealed class CollisionEnterForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collision> action = new();

    public event Action<SceneObject, Collision> CollisionEnter
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnCollisionEnter(Collision collision) => action.Invoke(Object, collision);
}
