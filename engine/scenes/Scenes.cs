using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Manages the open scenes, and loads and unloads them.</summary>
public static class Scenes
{
    private static readonly List<Scene> open = [];
    private static readonly List<SceneUnload> leaving = [];
    private static readonly List<SceneLoad> arriving = [];
    private static readonly List<ISceneSource> sources = [];

    /// <summary>Fraction of the frame time for creating scenes during the game, too small to be noticeable.</summary>
    private const double LoadingShare = 0.15;

    /// <summary>Seconds per frame for creating scenes behind a loading screen.</summary>
    private const double HurriedTime = 0.012;

    private static Scene kept = null!;
    private static Scene active = null!;
    private static Scene? building;

    static Scenes()
    {
        CleanStart.Register(Reset);
        Reset();
    }

    /// <summary>Raised when a scene was loaded. Its objects have been created, but their start callbacks haven't been called yet.</summary>
    public static event Action<Scene, SceneLoadMode>? Loaded;

    /// <summary>
    /// Whether a scene that is loaded in addition to the open scenes becomes the active scene. This happens before its objects receive any
    /// callbacks.
    /// </summary>
    public static bool ActivatesLoaded { get; set; }

    /// <summary>Whether most of the frame time can be used for creating scenes, because the screen is covered.</summary>
    public static bool IsHurried { get; set; }

    /// <summary>The open scenes in the order of loading.</summary>
    public static IReadOnlyList<Scene> Open => open;

    /// <summary>The scene to which new objects are added.</summary>
    public static Scene Active
    {
        get => active;
        set => active = open.Contains(value) ? value : throw new ArgumentException(
            $"The scene {value} can't become the active scene, because it isn't loaded.", nameof(value));
    }

    /// <summary>Returns the open scene with the given name, or null.</summary>
    public static Scene? Get(string name) => open.Find(scene => scene.Name == name);

    /// <summary>Starts to load a scene from the open bundles. The current scenes remain active until the new one opens.</summary>
    public static SceneLoad Load(string name, SceneLoadMode mode = SceneLoadMode.Single) =>
        Load(name, mode, isWaitedFor: !GameLoop.Host.WorksInBackground);

    /// <summary>
    /// Loads a scene completely in the next frame, which takes correspondingly longer. For small scenes that don't need a loading screen.
    /// </summary>
    public static void LoadAtOnce(string name, SceneLoadMode mode = SceneLoadMode.Single) => Load(name, mode, isWaitedFor: true);

    /// <summary>
    /// Opens a scene whose objects are created by code. The objects stay inactive until the builder has finished; their start callbacks are
    /// called in the next frame.
    /// </summary>
    public static Scene Build(string name, Action build, SceneLoadMode mode = SceneLoadMode.Single)
    {
        if (GameLoop.InFrame && mode == SceneLoadMode.Single)
            throw new InvalidOperationException(
                "Scenes.Build can't replace the open scenes from a callback of an object. Use Scenes.Load instead.");
        var scene = new Scene(name);
        Fill(scene, build);
        Enter(scene, mode);
        return scene;
    }

    /// <summary>Unloads a scene at the end of the frame. Returns null if it isn't open.</summary>
    public static SceneUnload? Unload(Scene scene)
    {
        if (!open.Contains(scene)) return null;
        var unload = leaving.Find(unload => unload.Scene == scene);
        if (unload is null) leaving.Add(unload = new SceneUnload(scene));
        return unload;
    }

    /// <summary>Keeps a root object and its children when scenes are changed.</summary>
    public static void Keep(SceneObject root)
    {
        if (root.Transform.Parent is null) MoveInto(root, kept);
        else EngineLog.Warning(
            "An object with a parent can't be kept when its scene is closed. Call Scenes.Keep for its root object.", root);
    }

    /// <summary>
    /// Releases unused memory, including that of the graphics card. Takes a moment, so it should be called between two levels.
    /// </summary>
    public static void ReleaseUnusedAssets()
    {
        GC.Collect();
        // The finalizers mark unused resources on the graphics card, which are then released when the next frame is drawn.
        GC.WaitForPendingFinalizers();
    }

    /// <summary>Raised when scenes and their objects were destroyed. Handlers are never removed, not even when the game restarts.</summary>
    internal static event Action? Ended;

    internal static Scene Kept => kept;
    internal static Scene ForNewObjects => building ?? active;

    internal static void AddSource(ISceneSource source) => sources.Add(source);
    internal static void RemoveSource(ISceneSource source) => sources.Remove(source);

    /// <summary>Continues with a loaded scene that was waiting for permission to open.</summary>
    internal static void Resume(SceneLoad load)
    {
        if (!arriving.Contains(load)) arriving.Add(load);
    }

    /// <summary>Continues loading all requested scenes and opens those that are ready. Called near the start of each frame.</summary>
    internal static void RunLoads()
    {
        if (arriving.Count == 0) return;
        var share = TimeSpan.FromSeconds(IsHurried ? HurriedTime : Math.Clamp(Time.UnscaledDelta * LoadingShare, 0.00025, 0.003));
        // Scenes requested while another one opens start to load in the next frame.
        for (int i = 0, count = arriving.Count; i < count; i++)
            if (!arriving[i].Advance(share)) arriving[i] = null!;
        arriving.RemoveAll(static load => load is null);
    }

    /// <summary>Unloads the scenes for which this was requested. Called at the end of each frame.</summary>
    internal static void RunUnloads()
    {
        for (var i = 0; i < leaving.Count; i++)
        {
            Close(leaving[i].Scene);
            leaving[i].IsDone = true;
        }

        leaving.Clear();
    }

    /// <summary>Destroys all scenes and finally the objects kept between scenes, when the program ends.</summary>
    internal static void EndAll()
    {
        End([.. open]);
        End([.. open, kept]);
    }

    internal static void MoveInto(SceneObject sceneObject, Scene? scene)
    {
        var old = sceneObject.Scene;
        if (ReferenceEquals(old, scene)) return;
        if (sceneObject.Transform.Parent is null)
        {
            old?.RemoveRoot(sceneObject);
            scene?.AddRoot(sceneObject);
        }

        var wasAwake = sceneObject.IsAwake;
        Assign(sceneObject, old, scene);
        if (!wasAwake && sceneObject.IsAwake) Activation.Appear(sceneObject);
    }

    /// <summary>Runs a builder. Objects created meanwhile are added to the given scene.</summary>
    internal static void Fill(Scene scene, Action build)
    {
        var outer = building;
        building = scene;
        try
        {
            build();
        }
        finally
        {
            building = outer;
        }
    }

    /// <summary>Opens a scene whose objects are ready: calls their creation callbacks, then raises <see cref="Loaded"/>.</summary>
    internal static void Enter(Scene scene, SceneLoadMode mode)
    {
        if (mode == SceneLoadMode.Single)
        {
            // The previous scene stays active while its objects are destroyed.
            End([.. open]);
            open.Clear();
        }

        if (mode == SceneLoadMode.Single || ActivatesLoaded) active = scene;
        open.Add(scene);
        scene.Awake();
        ShaderWarmUp.Note(scene);
        foreach (var listener in Delegate.EnumerateInvocationList(Loaded)) Guard.Call(() => listener(scene, mode));
    }

    private static SceneLoad Load(string name, SceneLoadMode mode, bool isWaitedFor)
    {
        ISceneContent? content = null;
        foreach (var source in sources)
            if ((content = source.FindScene(name)) is not null) break;
        var load = new SceneLoad(name, mode, content, isWaitedFor);
        arriving.Add(load);
        return load;
    }

    /// <summary>Destroys all objects in the given scenes and calls their destroy callbacks.</summary>
    private static void End(params ReadOnlySpan<Scene> scenes)
    {
        // Destroy callbacks can create new objects, which must also be destroyed. The number of rounds is limited, in case the callbacks
        // create new objects every time.
        for (int round = 0, full = 1; round < 8 && full > 0; round++)
        {
            full = 0;
            foreach (var scene in scenes)
                if (scene.Clear()) full++;
            Destruction.Run();
        }

        foreach (var scene in scenes) scene.Leave();
        Ended?.Invoke();
    }

    private static void Close(Scene scene)
    {
        if (!open.Contains(scene)) return;
        if (open.Count == 1)
        {
            EngineLog.Error($"The scene {scene} can't be closed, because no other scene is open.", scene);
            return;
        }

        End(scene);
        open.Remove(scene);
        if (ReferenceEquals(active, scene)) active = open[0];
    }

    private static void Assign(SceneObject at, Scene? old, Scene? scene)
    {
        at.Scene = scene;
        foreach (var component in at.ComponentList)
        {
            if (!component.life.Indexed) continue;
            old?.Index.Remove(component);
            scene?.Index.Add(component);
        }

        foreach (var child in at.Transform.ChildList) Assign(child.Object, old, scene);
    }

    private static void Reset()
    {
        open.Clear();
        leaving.Clear();
        arriving.Clear();
        sources.Clear();
        building = null;
        ActivatesLoaded = IsHurried = false;
        kept = new Scene("Kept") { IsAwake = true, IsLoaded = true };
        active = new Scene("Start") { IsAwake = true, IsLoaded = true };
        open.Add(active);
        Loaded = null;
    }
}
