using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Raises an event when the first of several meshes becomes visible and when the last one becomes invisible.</summary>
public sealed class ControlledMeshRendererCollection
{
    private static readonly List<MeshRenderer> Found = [];

    private readonly SafeAction<ControlledMeshRendererCollection, bool> onVisibilityChanged = new();
    private int visibleCount;

    public ControlledMeshRendererCollection(ControlledMeshRenderer?[] controlledMeshRenderers)
    {
        foreach (var controlled in controlledMeshRenderers)
        {
            if (!controlled.Exists()) continue;
            if (controlled.IsVisible) visibleCount++;
            controlled.OnVisibilityChanged += Count;
        }
    }

    public event Action<ControlledMeshRendererCollection, bool> OnVisibilityChanged
    {
        add => onVisibilityChanged.Subscribe(value);
        remove => onVisibilityChanged.Unsubscribe(value);
    }

    public bool IsVisible => visibleCount > 0;

    /// <summary>Creates a collection that observes whether any of the active meshes of an object and its children is visible.</summary>
    public static ControlledMeshRendererCollection Create(Transform transform)
    {
        Found.Clear();
        transform.GetAllInChildren(Found);
        var controlled = Found.ConvertAll(ControlledMeshRenderer.GetOrAdd).ToArray();
        Found.Clear();
        return new ControlledMeshRendererCollection(controlled);
    }

    private void Count(MeshRenderer meshRenderer, bool isVisible)
    {
        var was = IsVisible;
        visibleCount += isVisible ? 1 : -1;
        if (IsVisible != was) onVisibilityChanged.Invoke(this, IsVisible);
    }
}
