using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>True from the moment in which all objects have been created until the scene goes.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>The objects without a parent, in order, inactive ones included.</summary>
    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>While a scene is being built its objects sleep: no callback runs before all of them are there.</summary>
    internal bool IsAwake { get; set; }

    internal SceneIndex Index { get; } = new();

    internal void AddRoot(SceneObject root) => roots.Add(root);
    internal void RemoveRoot(SceneObject root) => roots.Remove(root);
    internal int IndexOfRoot(SceneObject root) => roots.IndexOf(root);

    internal void MoveRoot(SceneObject root, int index)
    {
        roots.Remove(root);
        roots.Insert(Math.Clamp(index, 0, roots.Count), root);
    }

    /// <summary>Begins the life of everything that was built: one activation for the whole scene.</summary>
    internal void Awake()
    {
        IsAwake = true;
        Activation.Appear([.. roots]);
        IsLoaded = true;
    }

    /// <summary>Ends everything in the scene, callbacks included.</summary>
    internal void End()
    {
        IsLoaded = false;
        // A destroy callback may still make new objects here; they go, too. What makes new ones for ever is dropped.
        for (var round = 0; round < 8 && roots.Count > 0; round++)
        {
            foreach (var root in roots) root.Destroy();
            Destruction.Run();
        }

        roots.Clear();
        Index.Clear();
    }

    public override string ToString() => Name;
}
