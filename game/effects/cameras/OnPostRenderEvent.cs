using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Tells others whenever its camera has finished a picture.</summary>
public sealed class OnPostRenderEvent : Component
{
    private readonly SafeAction postRender = new();

    public event Action PostRender
    {
        add => postRender.Subscribe(value);
        remove => postRender.Unsubscribe(value);
    }

    protected override void OnPostRender() => postRender.Invoke();
}
