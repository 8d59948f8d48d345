using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Raised with the finished picture of a camera on the object.</summary>
public sealed class RenderImageForwarder : EventForwarderBase
{
    private readonly SafeAction<SceneObject, RenderTexture, RenderTexture?> action = new();

    public event Action<SceneObject, RenderTexture, RenderTexture?> RenderImage
    {
        add => action.Subscribe(value);
        remove => action.Unsubscribe(value);
    }

    public override int SubscriberCount => action.Count;

    protected override void OnRenderImage(RenderTexture source, RenderTexture? destination) => action.Invoke(Object, source, destination);
}
