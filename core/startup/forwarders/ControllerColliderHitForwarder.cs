using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Never raised: the game asks by queries what a character controller meets.</summary>
public sealed class ControllerColliderHitForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, ControllerHit> action = new();

    public event Action<SceneObject, ControllerHit> ControllerColliderHit
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;
}
