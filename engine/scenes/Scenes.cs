using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The open scenes and the way from one to the next.</summary>
public static class Scenes
{
    private static readonly List<Scene> open = [];
    private static readonly List<SceneUnload> leaving = [];
    private static readonly List<SceneLoad> arriving = [];
    private static readonly List<ISceneSource> sources = [];

    /// <summary>The part of a frame's time in which scenes that load beside the game are built: players must not feel it.</summary>
    private const double LoadingShare = 0.15;

    /// <summary>The seconds that they may take of each frame behind a covered screen, where only a map moves.</summary>
    private const double HurriedTime = 0.012;

    private static Scene kept = null!;
    private static Scene active = null!;
    private static Scene? building;

    static Scenes()
    {
        CleanStart.Register(Reset);
        Reset();
    }

    /// <summary>A scene has been loaded: its objects are created, but not started.</summary>
    public static event Action<Scene, SceneLoadMode>? Loaded;

    /// <summary>Whether a scene that joins the open ones becomes the active one, before any of its objects lives.</summary>
    public static bool ActivatesLoaded { get; set; }

    /// <summary>Whether scenes may take nearly all of a frame to be built: while the screen is covered nobody feels it.</summary>
    public static bool IsHurried { get; set; }

    /// <summary>The open scenes in the order in which they were loaded.</summary>
    public static IReadOnlyList<Scene> Open => open;

    /// <summary>The scene in which new objects appear.</summary>
    public static Scene Active
    {
        get => active;
        set => active = open.Contains(value) ? value : throw new ArgumentException($"The scene {value} is not open.", nameof(value));
    }

    /// <summary>The open scene of this name, or nothing.</summary>
    public static Scene? Get(string name) => open.Find(scene => scene.Name == name);

    /// <summary>Starts to load a scene from the open bundles. The open scenes live on until it opens.</summary>
    public static SceneLoad Load(string name, SceneLoadMode mode = SceneLoadMode.Single) =>
        Load(name, mode, isWaitedFor: !GameLoop.Host.WorksInBackground);

    /// <summary>The same, but the next frame stands still until the scene is open. For small scenes, which need no load screen.</summary>
    public static void LoadAtOnce(string name, SceneLoadMode mode = SceneLoadMode.Single) => Load(name, mode, isWaitedFor: true);

    /// <summary>
    /// Opens a scene whose objects code makes: they sleep while the builder runs, then all are created together.
    /// Their starts follow in the next frame.
    /// </summary>
    public static Scene Build(string name, Action build, SceneLoadMode mode = SceneLoadMode.Single)
    {
        if (GameLoop.InFrame && mode == SceneLoadMode.Single)
            throw new InvalidOperationException("Other objects' callbacks are running: ask for a load instead.");
        var scene = new Scene(name);
        Fill(scene, build);
        Enter(scene, mode);
        return scene;
    }

    /// <summary>Unloads a scene at the end of the frame; nothing when it is not open.</summary>
    public static SceneUnload? Unload(Scene scene)
    {
        if (!open.Contains(scene)) return null;
        var unload = leaving.Find(unload => unload.Scene == scene);
        if (unload is null) leaving.Add(unload = new SceneUnload(scene));
        return unload;
    }

    /// <summary>Keeps a root object and all below it through scene changes.</summary>
    public static void Keep(SceneObject root)
    {
        if (root.Transform.Parent is null) MoveInto(root, kept);
        else EngineLog.Warning("Only an object without a parent can be kept through scene changes.", root);
    }

    /// <summary>Frees what no scene needs any more, also on the graphics card. Takes a moment: for the time between two levels.</summary>
    public static void ReleaseUnusedAssets()
    {
        GC.Collect();
        // The finalizers hand over what lies on the device; it goes with the next picture.
        GC.WaitForPendingFinalizers();
    }

    /// <summary>Scenes have gone with all that was in them. Whoever listens does so for good.</summary>
    internal static event Action? Ended;

    internal static Scene Kept => kept;
    internal static Scene ForNewObjects => building ?? active;

    internal static void AddSource(ISceneSource source) => sources.Add(source);
    internal static void RemoveSource(ISceneSource source) => sources.Remove(source);

    /// <summary>A load that was held back may open its scene.</summary>
    internal static void Resume(SceneLoad load)
    {
        if (!arriving.Contains(load)) arriving.Add(load);
    }

    /// <summary>Phase 2: scenes on their way are built further, and open when they are complete.</summary>
    internal static void RunLoads()
    {
        if (arriving.Count == 0) return;
        var share = TimeSpan.FromSeconds(IsHurried ? HurriedTime : Math.Clamp(Time.UnscaledDelta * LoadingShare, 0.00025, 0.003));
        // What an opening scene asks for begins in the next frame.
        for (int i = 0, count = arriving.Count; i < count; i++)
            if (!arriving[i].Advance(share)) arriving[i] = null!;
        arriving.RemoveAll(static load => load is null);
    }

    /// <summary>Phase 11: the scenes whose unloading was asked for go.</summary>
    internal static void RunUnloads()
    {
        for (var i = 0; i < leaving.Count; i++)
        {
            Close(leaving[i].Scene);
            leaving[i].IsDone = true;
        }

        leaving.Clear();
    }

    /// <summary>The program ends: every scene goes, and at last what was kept through all of them.</summary>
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

    /// <summary>While the builder runs, new objects land in this scene.</summary>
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

    /// <summary>Opens a scene whose objects have been made: they are created, then whoever listens hears of it.</summary>
    internal static void Enter(Scene scene, SceneLoadMode mode)
    {
        if (mode == SceneLoadMode.Single)
        {
            // The start-up scene or the old level is still the active one while its objects end.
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

    /// <summary>Ends everything in these scenes, callbacks included.</summary>
    private static void End(params ReadOnlySpan<Scene> scenes)
    {
        // Destroy callbacks may still make new objects in any of them. Those go, too; who makes new ones for ever is cut short.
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
            EngineLog.Error($"The scene {scene} is the only one that is open and stays.", scene);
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
