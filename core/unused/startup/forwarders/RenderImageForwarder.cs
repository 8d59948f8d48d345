using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers when a camera on the object has rendered an image, and gives them the image.</summary>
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
