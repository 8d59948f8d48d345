using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Never notifies its subscribers, because the engine has no 2D physics.</summary>
public sealed class CollisionExit2DForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, Collision2D> action = new();

    public event Action<SceneObject, Collision2D> CollisionExit2D
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;
}
