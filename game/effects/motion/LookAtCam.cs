using System.Collections.Generic;
using Engine;

/// <summary>Makes its object face the camera while visible.</summary>
public sealed class LookAtCam : Component
{
    private static readonly List<Renderer> Renderers = [];
    private static readonly List<RendererEvents> Events = [];
    private static readonly HashSet<SceneObject> Seen = [];

    private RendererEvents[] rendererEvents = [];
    private Quaternion? targetRotation;

    public bool IsVisible
    {
        get
        {
            foreach (var renderer in rendererEvents)
                if (renderer is { IsDestroyed: false, IsVisible: true }) return true;
            return false;
        }
    }

    public Quaternion? TargetRotation => targetRotation ??= CameraManager.Exists ? CameraManager.Rotation : null;

    public void SetForward()
    {
        if (TargetRotation is { } rotation) Transform.Rotation = rotation;
    }

    /// <summary>
    /// Subscribes to the visibility events of all renderers on this object and its children. Returns the components that raise these
    /// events.
    /// </summary>
    public RendererEvents[] GetRendererEvents()
    {
        GetAllInChildren(Renderers, includeInactive: true);
        foreach (var renderer in Renderers)
        {
            if (!Seen.Add(renderer.Object)) continue;
            var events = renderer.Get<RendererEvents>() ?? renderer.Object.Add<RendererEvents>();
            events.OnVisibleChanged += HandleVisibilityChanged;
            Events.Add(events);
        }

        var result = Events.ToArray();
        Renderers.Clear();
        Events.Clear();
        Seen.Clear();
        return result;
    }

    protected override void OnCreated()
    {
        // A component that is created disabled must stay disabled. It doesn't subscribe to the visibility events, because they would enable
        // it.
        if (Enabled) rendererEvents = GetRendererEvents();
    }

    protected override void OnStart() => HandleVisibilityChanged(true);
    protected override void OnFrame() => SetForward();

    private void HandleVisibilityChanged(bool isVisible)
    {
        Enabled = IsVisible;
        if (Enabled) SetForward();
    }
}
