using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when a collider stops touching the object.</summary>
public sealed class CollisionExitForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collision> action = new();

    public event Action<SceneObject, Collision> CollisionExit
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnCollisionExit(Collision collision) => action.Invoke(Object, collision);
}
