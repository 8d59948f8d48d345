using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Raised after a camera on the object has drawn.</summary>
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
