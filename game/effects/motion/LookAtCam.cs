using System.Collections.Generic;
using Engine;

/// <summary>Faces the viewer, as long as anybody can see it.</summary>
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

    /// <summary>Listens to all renderers below, each object once.</summary>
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
        // One that is switched off when it is made stays so.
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
