using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Carries out what follows when objects appear, are switched or change parent: creation, enabled and disabled callbacks.</summary>
internal static class Activation
{
    private static readonly Stack<List<Component>> FreeLists = new();

    public static void ComponentAdded(Component component)
    {
        if (component.Object.IsTemplate || !component.Object.ActiveInHierarchy) return;
        Create(component);
        Refresh(component);
    }

    /// <summary>Brings "active in the hierarchy" up to date for an object and all below it.</summary>
    public static void HierarchyChanged(SceneObject root)
    {
        var active = root.ActiveSelf && root.Transform.Parent?.Object.ActiveInHierarchy != false;
        if (active == root.ActiveInHierarchy) return;
        var changed = FreeLists.Count > 0 ? FreeLists.Pop() : [];
        Spread(root, active, changed);
        Apply(changed);
    }

    /// <summary>First appearance of a whole hierarchy: copied, or loaded with its scene.</summary>
    public static void Appear(SceneObject root)
    {
        var appeared = FreeLists.Count > 0 ? FreeLists.Pop() : [];
        Collect(root, appeared);
        Apply(appeared);
    }

    /// <summary>Sends enabled or disabled when that is what has changed.</summary>
    public static void Refresh(Component component)
    {
        var runs = component.IsActiveAndEnabled;
        if (runs == component.life.Running) return;
        component.life.Running = runs;
        if (runs)
        {
            component.life.RunningSince = GameLoop.Pass;
            GameLoop.Register(component);
            Guard.Call(component, static c => c.OnEnabled());
        }
        else
        {
            Guard.Call(component, static c => c.OnDisabled());
        }
    }

    public static void ChildrenChanged(Transform transform) => ForEach(transform, static c => c.OnChildrenChanged());
    public static void ParentChanged(Transform transform) => ForEach(transform, static c => c.OnParentChanged());

    private static void Apply(List<Component> components)
    {
        // All are created before the first is enabled; what a callback switches off meanwhile is not enabled.
        for (var i = 0; i < components.Count; i++)
            if (components[i].Object.ActiveInHierarchy || components[i].life.Created) Create(components[i]);
        for (var i = 0; i < components.Count; i++) Refresh(components[i]);
        components.Clear();
        FreeLists.Push(components);
    }

    private static void Create(Component component)
    {
        if (component.life.Created || component.IsDestroyed) return;
        component.life.Created = true;
        Finder.Add(component);
        Guard.Call(component, static c => c.OnCreated());
    }

    private static void Spread(SceneObject at, bool active, List<Component> changed)
    {
        at.ActiveInHierarchy = active;
        if (!at.IsTemplate) changed.AddRange(at.Components);
        foreach (var child in at.Transform.Children)
            if (child.Object.ActiveSelf) Spread(child.Object, active, changed);
    }

    private static void Collect(SceneObject at, List<Component> found)
    {
        if (!at.ActiveInHierarchy) return;
        found.AddRange(at.Components);
        foreach (var child in at.Transform.Children) Collect(child.Object, found);
    }

    private static void ForEach(Transform transform, Action<Component> callback)
    {
        if (transform.Object.IsTemplate) return;
        var components = transform.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i].life.Created && !components[i].IsDestroyed) Guard.Call(components[i], callback);
    }
}
