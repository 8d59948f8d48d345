using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A thing in a scene: a name, a place in the hierarchy, and components that give it behaviour.</summary>
public sealed class SceneObject : EngineObject
{
    public const string Untagged = "Untagged";

    private readonly List<Component> components = new(4);
    private int layer;

    /// <summary>Makes an empty, active object at the root of the active scene.</summary>
    public SceneObject(string name = "New Object") : this(name, typeof(Transform))
    {
    }

    /// <summary>The same with another kind of transform, as the interface needs it.</summary>
    public SceneObject(string name, Type transformType) : this(name, transformType, Scenes.Active)
    {
    }

    internal SceneObject(string name, Type transformType, Scene? scene)
    {
        Name = name;
        Scene = scene;
        ActiveInHierarchy = true;
        Transform = (Transform)Activator.CreateInstance(transformType)!;
        Attach(Transform);
        scene?.AddRoot(this);
        Activation.ComponentAdded(Transform);
    }

    public override string Name { get; set; }
    public string Tag { get; set; } = Untagged;

    /// <summary>0 to 31; decides what physics and cameras make of the object.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (value is < 0 or > 31) throw new ArgumentOutOfRangeException(nameof(value), value, "A layer lies between 0 and 31.");
            layer = value;
        }
    }

    public Transform Transform { get; }

    /// <summary>The scene that holds the object; nothing for a template.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>Templates lie outside every scene: they can be read and copied, but nothing happens to them.</summary>
    public bool IsTemplate => Scene is null;

    public bool ActiveSelf { get; private set; } = true;
    public bool ActiveInHierarchy { get; internal set; }
    public IReadOnlyList<Component> Components => components;

    public void SetActive(bool active)
    {
        if (ActiveSelf == active) return;
        ActiveSelf = active;
        Activation.HierarchyChanged(this);
    }

    public T Add<T>() where T : Component => (T)Add(typeof(T));

    /// <summary>Adds a component; on an active object it is created and enabled before this call returns.</summary>
    public Component Add(Type type)
    {
        if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type)) throw new ArgumentException($"{type} is no component that can be added.", nameof(type));
        if (typeof(Transform).IsAssignableFrom(type)) throw new ArgumentException("An object's transform is chosen when the object is made.", nameof(type));
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        Activation.ComponentAdded(component);
        return component;
    }

    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed) return component;
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? component) where T : class => (component = Get<T>()) is not null;

    /// <summary>Adds all components of a type to the caller's list, in component order.</summary>
    public void GetAll<T>(List<T> results) where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) results.Add(found);
    }

    /// <summary>The nearest component of a type on this object or above.</summary>
    public T? GetInParents<T>(bool includeInactive = false) where T : class
    {
        for (var at = this; at is not null; at = at.Transform.Parent?.Object)
            if ((includeInactive || at.ActiveInHierarchy) && at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of a type on this object or below, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !ActiveInHierarchy)) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.Children)
            if (child.Object.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public void GetAllInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !ActiveInHierarchy)) return;
        GetAll(results);
        foreach (var child in Transform.Children) child.Object.GetAllInChildren(results, includeInactive);
    }

    /// <summary>The first active object with exactly this name, the active scene first.</summary>
    public static SceneObject? Find(string name) => Finder.ByName(name);

    public static SceneObject? FindWithTag(string tag) => Finder.ByTag(tag);

    /// <summary>The first component of a type on an active object, the active scene first.</summary>
    public static T? FindFirst<T>() where T : class => Finder.First<T>();

    public static void FindAll<T>(List<T> results) where T : class => Finder.All(results);

    /// <summary>Runs the operation of this name on every component that has it; false when none has.</summary>
    public bool Call(string operation, object? argument = null) => NamedCalls.Call(this, operation, argument);

    public override void Destroy() => Destruction.Mark(this);

    internal void MarkDestroyed() => IsDestroyed = true;
    internal void Detach(Component component) => components.Remove(component);

    private void Attach(Component component)
    {
        component.Object = this;
        components.Add(component);
    }
}
