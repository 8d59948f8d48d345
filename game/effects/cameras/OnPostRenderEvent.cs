/*
 * Passes the engine's post-render callback on to outside subscribers, whose handlers are held in a
 * SafeAction.
 */
using System;
using Engine;
using QuenbyCore.Utility;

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
