using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when the animator has calculated its root motion.</summary>
public sealed class AnimatorMoveForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> AnimatorMove
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnAnimatorMove() => action.Invoke(Object);
}
