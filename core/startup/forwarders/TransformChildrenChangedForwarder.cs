using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when children of the object are added, removed or reordered.</summary>
public sealed class TransformChildrenChangedForwarder : EventForwarderBase
{
    private readonly SafeAction<Transform> action = new();

    public event Action<Transform> TransformChildrenChanged
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnChildrenChanged() => action.Invoke(Transform);
}
