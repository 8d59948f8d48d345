using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>Whether the scene is open. True from the creation of its objects until it is unloaded.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>The objects without a parent, in order, including inactive ones.</summary>
    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Whether callbacks are called in this scene. False until all its objects exist.</summary>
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

    /// <summary>Activates the complete scene and calls its creation and enable callbacks.</summary>
    internal void Awake()
    {
        IsAwake = true;
        Activation.Appear([.. roots]);
        IsLoaded = true;
    }

    /// <summary>Destroys all objects. Returns false if there were none.</summary>
    internal bool Clear()
    {
        foreach (var root in roots) root.Destroy();
        return roots.Count > 0;
    }

    /// <summary>Marks the scene as unloaded and clears its data, after its objects have been destroyed.</summary>
    internal void Leave()
    {
        Clear();
        IsLoaded = false;
        Index.Clear();
    }

    public override string ToString() => Name;
}
