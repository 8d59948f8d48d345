using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when the object's character controller meets a surface while it moves.</summary>
public sealed class ControllerColliderHitForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, ControllerHit> action = new();

    public event Action<SceneObject, ControllerHit> ControllerColliderHit
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnControllerHit(ControllerHit hit) => action.Invoke(Object, hit);
}
