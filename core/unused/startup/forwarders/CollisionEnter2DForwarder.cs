using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Never raised: the world has depth.</summary>
public sealed class CollisionEnter2DForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collision2D> action = new();

    public event Action<SceneObject, Collision2D> CollisionEnter2D
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;
}
