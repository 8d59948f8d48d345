using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Raises an event when its object becomes visible or invisible.</summary>
public sealed class RendererEvents : Component
{
    private readonly SafeAction<bool> onVisibleChanged = new();
    private List<Renderer>? renderers;
    private bool latestVisible;

    public event Action<bool> OnVisibleChanged
    {
        add => onVisibleChanged.Subscribe(value);
        remove => onVisibleChanged.Unsubscribe(value);
    }

    public bool IsVisible
    {
        get
        {
            if (renderers is null) GetAll(renderers = []);
            foreach (var renderer in renderers)
                if (renderer is { IsDestroyed: false, IsVisible: true }) return true;
            return false;
        }
    }

    protected override void OnCreated() => latestVisible = IsVisible;
    protected override void OnBecameVisible() => Refresh();
    protected override void OnBecameInvisible() => Refresh();

    private void Refresh()
    {
        var isVisible = IsVisible;
        if (isVisible == latestVisible) return;
        latestVisible = isVisible;
        onVisibleChanged.Invoke(isVisible);
    }
}
