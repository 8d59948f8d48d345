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

    /// <summary>Destroys whatever lies in the scene; false when there was nothing.</summary>
    internal bool Clear()
    {
        foreach (var root in roots) root.Destroy();
        return roots.Count > 0;
    }

    /// <summary>The scene is empty and gone.</summary>
    internal void Leave()
    {
        Clear();
        IsLoaded = false;
        Index.Clear();
    }

    public override string ToString() => Name;
}
