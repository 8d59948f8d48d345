using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers before a camera on the object determines the visible objects.</summary>
public sealed class PreCullForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> PreCull
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnPreCull() => action.Invoke(Object);
}
