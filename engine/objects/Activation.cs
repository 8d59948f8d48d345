using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Calls the creation, enable and disable callbacks when objects are created, activated, deactivated or moved in the hierarchy.
/// </summary>
internal static class Activation
{
    private static readonly Stack<List<Component>> FreeLists = new();

    public static void ComponentAdded(Component component)
    {
        if (component.IsDestroyed || !component.Object.IsAwake || !component.Object.ActiveInHierarchy) return;
        Index(component);
        Create(component);
        Refresh(component);
    }

    /// <summary>
    /// Updates <see cref="SceneObject.ActiveInHierarchy"/> for an object and its children, and calls the resulting callbacks.
    /// </summary>
    public static void HierarchyChanged(SceneObject root)
    {
        var active = root.ActiveSelf && root.Transform.Parent?.Object.ActiveInHierarchy != false;
        if (active == root.ActiveInHierarchy) return;
        var changed = TakeList();
        Spread(root, active, changed);
        if (active) Begin(changed);
        else foreach (var component in changed) Routines.StopAll(component);
        RefreshAll(changed);
    }

    /// <summary>
    /// Calls the callbacks for new hierarchies, for example after copying an object or loading a scene. All objects are created before any
    /// of them is enabled.
    /// </summary>
    public static void Appear(params ReadOnlySpan<SceneObject> roots)
    {
        var appeared = TakeList();
        foreach (var root in roots)
            if (root.ActiveInHierarchy) Spread(root, true, appeared);
        Begin(appeared);
        RefreshAll(appeared);
    }

    /// <summary>Calls the enable or disable callback after a change.</summary>
    public static void Refresh(Component component)
    {
        var runs = component.IsActiveAndEnabled;
        if (!component.life.Created || runs == component.life.Running) return;
        component.life.Running = runs;
        if (runs)
        {
            Passes.Register(component);
            Guard.Call(component, static c => c.OnEnabled());
        }
        else
        {
            component.life.RunsFrom = ComponentLife.Never;
            Guard.Call(component, static c => c.OnDisabled());
        }
    }

    public static void ChildrenChanged(Transform transform) => ForEach(transform, static c => c.OnChildrenChanged());
    public static void ParentChanged(Transform transform) => ForEach(transform, static c => c.OnParentChanged());

    // The list is created first, so that if a creation callback deactivates its object, the remaining components are still created.
    private static void Begin(List<Component> components)
    {
        foreach (var component in components) Index(component);
        for (var i = 0; i < components.Count; i++) Create(components[i]);
    }

    private static void RefreshAll(List<Component> components)
    {
        for (var i = 0; i < components.Count; i++) Refresh(components[i]);
        components.Clear();
        FreeLists.Push(components);
    }

    private static void Index(Component component)
    {
        if (component.life.Indexed || component.IsDestroyed) return;
        component.life.Indexed = true;
        component.Object.Scene!.Index.Add(component);
    }

    private static void Create(Component component)
    {
        if (component.life.Created || component.IsDestroyed) return;
        component.life.Created = true;
        Guard.Call(component, static c => c.OnCreated());
        Encounters.ListenerChanged(component);
    }

    private static void Spread(SceneObject at, bool active, List<Component> changed)
    {
        at.ActiveInHierarchy = active;
        if (at.IsAwake) changed.AddRange(at.ComponentList);
        foreach (var child in at.Transform.ChildList)
            if (child.Object.ActiveSelf) Spread(child.Object, active, changed);
    }

    private static void ForEach(Transform transform, Action<Component> callback)
    {
        if (!transform.Object.IsAwake || !transform.Object.ActiveInHierarchy) return;
        var components = transform.Object.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i].life.Created && !components[i].IsDestroyed) Guard.Call(components[i], callback);
    }

    private static List<Component> TakeList() => FreeLists.Count > 0 ? FreeLists.Pop() : [];
}
