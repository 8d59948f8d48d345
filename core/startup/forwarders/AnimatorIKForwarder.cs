using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers for each animator layer before its inverse kinematics is applied.</summary>
public sealed class AnimatorIKForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, int> action = new();

    public event Action<SceneObject, int> AnimatorIK
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnAnimatorIK(int layer) => action.Invoke(Object, layer);
}
