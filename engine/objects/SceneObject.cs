using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A thing in a scene: a name, a place in the hierarchy, and components that give it behaviour.</summary>
public sealed class SceneObject : EngineObject
{
    public const string Untagged = "Untagged";

    private readonly List<Component> components = new(2);
    private Transform? transform;
    private int layer;

    /// <summary>Makes an empty, active object at the root of the active scene.</summary>
    public SceneObject(string name = "New Object") : this(name, typeof(Transform))
    {
    }

    /// <summary>The same with another kind of transform, as the interface needs it.</summary>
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

    /// <summary>0 to 31; decides what physics and cameras make of the object.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (value is < 0 or > 31) throw new ArgumentOutOfRangeException(nameof(value), value, "A layer lies between 0 and 31.");
            if (layer == value) return;
            layer = value;
            Encounters.LayerChanged(this);
            LastLayerChange++;
        }
    }

    public Transform Transform => transform ?? ThrowGone();

    /// <summary>The scene that holds the object; nothing for a template.</summary>
    public Scene? Scene { get; internal set; }

    public bool IsInActiveScene => Scene is not null && ReferenceEquals(Scene, Scenes.Active);

    /// <summary>Templates lie outside every scene: they can be read and copied, but nothing happens to them.</summary>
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

    /// <summary>The physics step in or after which the object became active: before it, it stood nowhere.</summary>
    internal long AppearedInStep { get; private set; }

    /// <summary>Counts how often the object became active or inactive: what comes back from a pool is new to everyone.</summary>
    internal int Switchings { get; private set; }

    public IReadOnlyList<Component> Components => components;

    /// <summary>The same list for the engine's own loops, which then allocate nothing.</summary>
    internal List<Component> ComponentList => components;

    /// <summary>Changes with the layer of any object: cameras look again.</summary>
    internal static int LastLayerChange { get; private set; }

    /// <summary>Whether a component wants to know when a camera is about to draw the object.</summary>
    internal bool HearsWillRender { get; private set; }

    /// <summary>Whether callbacks run: not on templates, nor before the whole scene has been built.</summary>
    internal bool IsAwake => Scene is { IsAwake: true };

    /// <summary>True once the destruction has been carried out.</summary>
    internal bool IsGone => transform is null;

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
        if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type))
            throw new ArgumentException($"{type} is no component that can be added.", nameof(type));
        if (typeof(Transform).IsAssignableFrom(type))
            throw new ArgumentException("An object's transform is chosen when the object is made.", nameof(type));
        if (IsGone) ThrowGone();
        var component = (Component)Activator.CreateInstance(type)!;
        AbsentFields.Fill(component);
        Attach(component);
        if (ContentBuilder.IsBuilding) component.OnReset();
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

    /// <summary>The first active object with exactly this name, the active scene first.</summary>
    public static SceneObject? Find(string name) => Finder.ByName(name);

    public static SceneObject? FindWithTag(string tag) => Finder.ByTag(tag);

    /// <summary>The first component of a type on an active object, the active scene first.</summary>
    public static T? FindFirst<T>() where T : class => Finder.First<T>();

    /// <summary>The first component of a type on an active object of one scene.</summary>
    public static T? FindFirst<T>(Scene scene) where T : class => Finder.First<T>(scene);

    public static void FindAll<T>(List<T> results) where T : class => Finder.All(results);

    /// <summary>Runs the operation of this name on every component that has it; false when none has.</summary>
    public bool Call(string operation, object? argument = null) => NamedCalls.Call(this, operation, argument);

    public override void Destroy() => Destruction.Mark(this);

    internal void MarkDestroyed() => IsDestroyed = true;

    /// <summary>The last step of the end: whoever still holds the object holds nothing else of its scene.</summary>
    internal void Leave()
    {
        components.Clear();
        transform = null;
        Scene = null;
        ActiveInHierarchy = false;
    }

    /// <summary>Gives a sleeping object its place in the hierarchy and its flags.</summary>
    internal void SetUp(Transform? parent, string tag, int layer, bool active)
    {
        Tag = tag;
        Layer = layer;
        if (parent is not null) Transform.Adopt(parent);
        ActiveSelf = active;
        ActiveInHierarchy = active && parent?.Object.ActiveInHierarchy != false;
    }

    /// <summary>Adds a component to a sleeping object; whoever does so fills the fields.</summary>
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
