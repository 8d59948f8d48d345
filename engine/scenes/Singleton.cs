using System;
using System.Collections.Generic;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Finds or creates the single instance of a component type, initializes it once and detects duplicates. An instance that belongs to a
/// scene is only used while that scene is active. Otherwise, a level could use the loading screen's instance, which is destroyed when the
/// loading screen is unloaded.
/// </summary>
/// <param name="perScene">True for one instance per scene, false for one in the whole game.</param>
/// <param name="setUp">Initializes each new instance once.</param>
/// <param name="create">Creates a missing instance, for example from a template. If null, the component is added to a new object.</param>
public sealed class Singleton<T> where T : Component
{
    private readonly bool perScene;
    private readonly Action<T> setUp;
    private readonly Func<Task<T?>>? create;

    // All instances found so far. When a scene becomes active again, its own instance is used again.
    private readonly List<T> known = [];
    private T? latest;
    private bool isCreating;

    public Singleton(bool perScene, Action<T> setUp, Func<Task<T?>>? create = null)
    {
        this.perScene = perScene;
        this.setUp = setUp;
        this.create = create;
        CleanStart.Register(Reset);
        Scenes.Ended += Forget;
    }

    /// <summary>The existing instance, or null.</summary>
    public T? Current
    {
        get
        {
            if (Counts(latest)) return latest;
            if (!perScene) return null;
            foreach (var component in known)
                if (Counts(component)) return latest = component;
            return null;
        }
    }

    /// <summary>
    /// Returns the instance, and creates it if necessary. Returns null only while the creation waits for content that is still loading.
    /// </summary>
    public T? Ensure()
    {
        if (Current is { } current) return current;
        var found = perScene ? SceneObject.FindFirst<T>(Scenes.Active) : SceneObject.FindFirst<T>();
        if (found is not null) Adopt(found);
        else if (create is null) Adopt(new SceneObject(typeof(T).Name).Add<T>());
        else if (!isCreating) CreateAsync(create);
        return Current;
    }

    /// <summary>
    /// Called by each component of this type when it starts. The first one becomes the instance. Returns false for a duplicate, which must
    /// then remove itself.
    /// </summary>
    public bool Claim(T component)
    {
        // A component in an inactive scene doesn't conflict with the current instance. It is found when its scene becomes active.
        if (perScene && !component.Object.IsInActiveScene) return true;
        if (Current is null) Adopt(component);
        return ReferenceEquals(Current, component);
    }

    /// <summary>
    /// Like <see cref="Claim(T)"/>, but also destroys a duplicate and logs a warning. <c>kind</c> is the plural name of the component in
    /// this warning.
    /// </summary>
    public bool Claim(T component, string kind)
    {
        if (Claim(component)) return true;
        EngineLog.Warning($"Multiple {kind} in scene.", component);
        component.Destroy();
        return false;
    }

    private bool Counts(T? component) => component.Exists() && (!perScene || component.Object.IsInActiveScene);

    private void Adopt(T component)
    {
        latest = component;
        if (known.Contains(component)) return;
        known.Add(component);
        setUp(component);
    }

    // The main thread's synchronization context logs exceptions.
    private async void CreateAsync(Func<Task<T?>> creation)
    {
        isCreating = true;
        try
        {
            var made = await creation();
            if (made.Exists() && Current is null) Adopt(made);
        }
        finally
        {
            isCreating = false;
        }
    }

    /// <summary>Removes destroyed instances, which would otherwise keep much of their scene in memory.</summary>
    private void Forget()
    {
        known.RemoveAll(static component => !component.Exists());
        if (!latest.Exists()) latest = null;
    }

    private void Reset()
    {
        known.Clear();
        latest = null;
        isCreating = false;
    }
}
