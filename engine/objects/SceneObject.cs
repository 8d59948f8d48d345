using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>An object in a scene, with a name, a position in the hierarchy, and components that define its behaviour.</summary>
public sealed class SceneObject : EngineObject
{
    public const string Untagged = "Untagged";

    private readonly List<Component> components = new(2);
    private Transform? transform;
    private int layer;

    /// <summary>Creates an empty, active object without a parent in the active scene.</summary>
    public SceneObject(string name = "New Object") : this(name, typeof(Transform))
    {
    }

    /// <summary>Creates an object with a certain type of transform, for example a <see cref="RectTransform"/> for the interface.</summary>
    public SceneObject(string name, Type transformType) : this(name, transformType, Scenes.ForNewObjects)
    {
    }

    internal SceneObject(string name, Type transformType, Scene? scene)
    {
        Name = name;
        Scene = scene;
        ActiveInHierarchy = true;
        transform = transformType == typeof(Transform) ? new Transform() : (Transform)Activator.CreateInstance(transformType)!;
        Attach(transform);
        scene?.AddRoot(this);
        Activation.ComponentAdded(transform);
    }

    public override string Name { get; set; }
    public string Tag { get; set; } = Untagged;

    /// <summary>Layer from 0 to 31, for physics interactions and visibility to cameras.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (value is < 0 or > 31) throw new ArgumentOutOfRangeException(nameof(value), value, "A layer must be between 0 and 31.");
            if (layer == value) return;
            layer = value;
            Encounters.LayerChanged(this);
            LastLayerChange++;
        }
    }

    public Transform Transform => transform ?? ThrowGone();

    /// <summary>The object's scene; null for a template.</summary>
    public Scene? Scene { get; internal set; }

    public bool IsInActiveScene => Scene is not null && ReferenceEquals(Scene, Scenes.Active);

    /// <summary>Whether the object is a template: outside all scenes, readable and copyable, but without callbacks.</summary>
    public bool IsTemplate => Scene is null && !IsGone;

    public bool ActiveSelf { get; private set; } = true;
    public bool ActiveInHierarchy
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            Switchings++;
            if (value) AppearedInStep = FrameClock.Step;
        }
    }

    /// <summary>The physics step in or after which the object became active. Before this step, the object has no valid position.</summary>
    internal long AppearedInStep { get; private set; }

    /// <summary>The number of activations and deactivations. If it has changed, the object may have been reused by a pool.</summary>
    internal int Switchings { get; private set; }

    public IReadOnlyList<Component> Components => components;

    /// <summary>The same components as a list, for loops without allocations.</summary>
    internal List<Component> ComponentList => components;

    /// <summary>Changes whenever the layer of any object changes, so that cameras update their lists of visible objects.</summary>
    internal static int LastLayerChange { get; private set; }

    /// <summary>Whether a component must be notified when a camera is about to draw the object.</summary>
    internal bool HearsWillRender { get; private set; }

    /// <summary>Whether callbacks are called. False for templates, and until the whole scene has been built.</summary>
    internal bool IsAwake => Scene is { IsAwake: true };

    /// <summary>Whether the object is completely removed.</summary>
    internal bool IsGone => transform is null;

    public void SetActive(bool active)
    {
        if (ActiveSelf == active) return;
        ActiveSelf = active;
        Activation.HierarchyChanged(this);
    }

    public T Add<T>() where T : Component => (T)Add(typeof(T));

    /// <summary>Adds a component. On an active object, its creation and enable callbacks are called immediately.</summary>
    public Component Add(Type type)
    {
        if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type))
            throw new ArgumentException(
                $"{type} can't be added as a component. Expected a non-abstract class derived from Component.", nameof(type));
        if (typeof(Transform).IsAssignableFrom(type))
            throw new ArgumentException(
                "A Transform can't be added as a component. Every object gets its Transform or RectTransform when it is created.",
                nameof(type));
        if (IsGone) ThrowGone();
        var component = (Component)Activator.CreateInstance(type)!;
        AbsentFields.Fill(component);
        Attach(component);
        if (ContentBuilder.IsBuilding) component.OnReset();
        Activation.ComponentAdded(component);
        return component;
    }

    /// <summary>Returns the object's first component of a class or interface, or null.</summary>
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

    public void GetAll<T>(List<T> results) where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) results.Add(found);
    }

    /// <summary>Returns the nearest component of a type on this object or its parents, or null.</summary>
    public T? GetInParents<T>(bool includeInactive = false) where T : class
    {
        for (var at = this; at is not null; at = at.Transform.Parent?.Object)
            if ((includeInactive || at.ActiveInHierarchy) && at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Returns the first component of a type on this object or its children, depth first, or null.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !ActiveInHierarchy)) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.ChildList)
            if (child.Object.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public void GetAllInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !ActiveInHierarchy)) return;
        GetAll(results);
        foreach (var child in Transform.ChildList) child.Object.GetAllInChildren(results, includeInactive);
    }

    /// <summary>Returns the first active object with exactly this name, or null. The active scene is searched first.</summary>
    public static SceneObject? Find(string name) => Finder.ByName(name);

    public static SceneObject? FindWithTag(string tag) => Finder.ByTag(tag);

    /// <summary>Returns the first component of a type on an active object, or null. The active scene is searched first.</summary>
    public static T? FindFirst<T>() where T : class => Finder.First<T>();

    /// <summary>Returns the first component of a type on an active object of the given scene, or null.</summary>
    public static T? FindFirst<T>(Scene scene) where T : class => Finder.First<T>(scene);

    public static void FindAll<T>(List<T> results) where T : class => Finder.All(results);

    /// <summary>Calls a method by name on all components that have it. Returns false if none do.</summary>
    public bool Call(string operation, object? argument = null) => NamedCalls.Call(this, operation, argument);

    public override void Destroy() => Destruction.Mark(this);

    internal void MarkDestroyed() => IsDestroyed = true;

    /// <summary>
    /// Clears the destroyed object's references to its components and scene, so that code that still refers to the object doesn't keep the
    /// scene in memory.
    /// </summary>
    internal void Leave()
    {
        components.Clear();
        transform = null;
        Scene = null;
        ActiveInHierarchy = false;
    }

    /// <summary>Sets up a new object that isn't active yet.</summary>
    internal void SetUp(Transform? parent, string tag, int layer, bool active)
    {
        Tag = tag;
        Layer = layer;
        if (parent is not null) Transform.Adopt(parent);
        ActiveSelf = active;
        ActiveInHierarchy = active && parent?.Object.ActiveInHierarchy != false;
    }

    /// <summary>Adds a component to an object that isn't active yet. The caller must set the component's fields.</summary>
    internal Component AddBare(Type type, bool enabled)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        Attach(component);
        component.Enabled = enabled;
        return component;
    }

    internal void Detach(Component component) => components.Remove(component);

    private Transform ThrowGone() => throw new ObjectDisposedException(Name, "The object has been destroyed.");

    private void Attach(Component component)
    {
        component.Object = this;
        if (IsDestroyed) component.MarkDestroyed();
        components.Add(component);
        HearsWillRender |= (CallbackMap.Of(component.GetType()) & Callbacks.WillRender) != 0;
    }
}
