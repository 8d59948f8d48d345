using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Raises an event when a mesh becomes visible or invisible. Must be on the mesh's own object, because only that object is notified.
/// </summary>
public sealed class ControlledMeshRenderer : Component
{
    private static readonly List<ControlledMeshRenderer> Found = [];

    public MeshRenderer? meshRenderer;

    private readonly SafeAction<MeshRenderer, bool> onVisibilityChanged = new();

    public event Action<MeshRenderer, bool> OnVisibilityChanged
    {
        add => onVisibilityChanged.Subscribe(value);
        remove => onVisibilityChanged.Unsubscribe(value);
    }

    public bool IsVisible => meshRenderer.Exists() && meshRenderer.IsVisible;

    /// <summary>Returns the component that observes a renderer. Adds it if necessary.</summary>
    public static ControlledMeshRenderer? GetOrAdd(MeshRenderer? meshRenderer)
    {
        if (!meshRenderer.Exists()) return null;
        Found.Clear();
        meshRenderer.GetAll(Found);
        var watching = Found.Find(found => ReferenceEquals(found.meshRenderer, meshRenderer));
        Found.Clear();
        if (watching is not null) return watching;
        watching = meshRenderer.Object.Add<ControlledMeshRenderer>();
        watching.meshRenderer = meshRenderer;
        return watching;
    }

    protected override void OnReset() => meshRenderer = Get<MeshRenderer>();
    protected override void OnBecameVisible() => Tell(true);
    protected override void OnBecameInvisible() => Tell(false);

    private void Tell(bool isVisible)
    {
        if (meshRenderer.Exists()) onVisibilityChanged.Invoke(meshRenderer, isVisible);
    }
}
