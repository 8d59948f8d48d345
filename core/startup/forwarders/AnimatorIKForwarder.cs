using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Raised for each animator layer that may still move hands and feet.</summary>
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
