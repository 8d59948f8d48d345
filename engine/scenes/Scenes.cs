using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The open scenes and the way from one to the next.</summary>
public static class Scenes
{
    private static readonly List<Scene> open = [];
    private static readonly Scene kept = new("Kept") { IsLoaded = true };
    private static Scene active = null!;

    static Scenes()
    {
        CleanStart.Register(Reset);
        Reset();
    }

    /// <summary>A scene has been loaded: its objects are created, but not started.</summary>
    public static event Action<Scene, SceneLoadMode>? Loaded;

    /// <summary>The open scenes in the order in which they were loaded.</summary>
    public static IReadOnlyList<Scene> Open => open;

    /// <summary>The scene in which new objects appear.</summary>
    public static Scene Active
    {
        get => active;
        set => active = open.Contains(value) ? value : throw new ArgumentException($"The scene {value} is not open.", nameof(value));
    }

    public static Scene? Get(string name) => open.Find(scene => scene.Name == name);

    /// <summary>Starts to load a scene from the open bundles.</summary>
    public static SceneLoad Load(string name, SceneLoadMode mode = SceneLoadMode.Single) => new(name, mode);

    /// <summary>Opens a scene whose objects code makes: they are made by the builder, then created together.</summary>
    public static Scene Build(string name, Action build, SceneLoadMode mode = SceneLoadMode.Single) => throw new NotImplementedException();

    /// <summary>Unloads a scene at the end of the frame.</summary>
    public static void Unload(Scene scene) => throw new NotImplementedException();

    /// <summary>Keeps a root object and all below it through scene changes.</summary>
    public static void Keep(SceneObject root) => MoveInto(root, kept);

    internal static Scene Kept => kept;

    /// <summary>Phase 11: the scenes whose unloading was asked for go.</summary>
    internal static void RunUnloads()
    {
    }

    internal static void MoveInto(SceneObject sceneObject, Scene? scene)
    {
        if (ReferenceEquals(sceneObject.Scene, scene)) return;
        if (sceneObject.Transform.Parent is null)
        {
            sceneObject.Scene?.RemoveRoot(sceneObject);
            scene?.AddRoot(sceneObject);
        }

        Assign(sceneObject, scene);
    }

    internal static void RaiseLoaded(Scene scene, SceneLoadMode mode) => Loaded?.Invoke(scene, mode);

    private static void Assign(SceneObject at, Scene? scene)
    {
        at.Scene = scene;
        foreach (var child in at.Transform.Children) Assign(child.Object, scene);
    }

    private static void Reset()
    {
        open.Clear();
        active = new Scene("Start") { IsLoaded = true };
        open.Add(active);
        Loaded = null;
    }
}
