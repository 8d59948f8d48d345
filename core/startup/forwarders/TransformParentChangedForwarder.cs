using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when the object gets another parent.</summary>
public sealed class TransformParentChangedForwarder : EventForwarderBase
{
    private readonly SafeAction<Transform> action = new();

    public event Action<Transform> TransformParentChanged
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnParentChanged() => action.Invoke(Transform);
}
