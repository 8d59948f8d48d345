using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers after a camera on the object has rendered.</summary>
public sealed class PostRenderForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject> action = new();

    public event Action<SceneObject> PostRender
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnPostRender() => action.Invoke(Object);
}
