using System;
using System.Collections.Generic;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Holds the one component of its kind that everyone asks for: finds it, makes it when there is none, sets it up once and
/// recognises duplicates. One that belongs to its scene counts only while that scene is the active one: otherwise a level
/// would take over what still lives in the load screen, and lose it together with that.
/// </summary>
/// <param name="perScene">True for one in each scene, false for one in the whole run.</param>
/// <param name="setUp">Runs once for each component that becomes the instance.</param>
/// <param name="create">Makes a missing one, say from a template; without it a new object of the class's name carries it.</param>
public sealed class Singleton<T> where T : Component
{
    private readonly bool perScene;
    private readonly Action<T> setUp;
    private readonly Func<Task<T?>>? create;

    // A scene that becomes active again finds its own instance as it was.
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

    /// <summary>The instance if there is one; nothing is created.</summary>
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
    /// The instance, found or created. It is missing only while its creation waits for something that is still loading.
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
    /// Asked by each such component when it starts. It becomes the instance if there is none; false tells a duplicate, which
    /// has to remove itself.
    /// </summary>
    public bool Claim(T component)
    {
        // In a scene that is not active it troubles nobody, and is found as soon as its scene is.
        if (perScene && !component.Object.IsInActiveScene) return true;
        if (Current is null) Adopt(component);
        return ReferenceEquals(Current, component);
    }

    /// <summary>The same; a duplicate is reported by what it is one of, and goes.</summary>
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

    // An error reaches the log through the main thread's context.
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

    /// <summary>Whoever is gone would keep much of its scene in memory.</summary>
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
