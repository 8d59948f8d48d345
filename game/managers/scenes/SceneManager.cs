using System;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Leads from scene to scene, and decides who may cover the screen: whatever does so is a way, and only one way at a time is
/// under way.
/// </summary>
public sealed partial class SceneManager : Component, IState, IStateClearable, IManualLocalizationMigrator
{
    /// <summary>All scenes of the game. A level has one mapping for each of its entries.</summary>
    public SceneMapping[] sceneMappings = [];

    public SceneNames sceneNames = new();

    /// <summary>The scene with the map that one sees while the next level is loaded.</summary>
    public SceneMapping? loadScreen;

    /// <summary>Whether a level's bundles are closed on the way to another one that doesn't need them.</summary>
    public bool unloadAssetsBetweenScenes = true;

    private static readonly Singleton<SceneManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<SceneManager>());

    private readonly GuardedAction onExitLevel = new();
    private readonly GuardedAction onLevelFadeIn = new();
    private readonly GuardedAction<SceneState> onStateChanged = new();

    private static SceneEntryPoint? queuedEntryPoint;

    static SceneManager() => CleanStart.Register(static () =>
    {
        (currentSceneMapping, queuedEntryPoint) = (null, null);
        (State, CurrentSceneOperation, CurrentSceneTransition) = (SceneState.None, null, null);
        way = Way.None;
    });

    /// <summary>Missing only until start-up has opened its template.</summary>
    public static SceneManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>The way to another scene has begun.</summary>
    public static event Action OnExitLevel
    {
        add => Instance?.onExitLevel.Subscribe(value);
        remove => Single.Current?.onExitLevel.Unsubscribe(value);
    }

    /// <summary>A level appears: the way to it has ended.</summary>
    public static event Action OnLevelFadeIn
    {
        add => Instance?.onLevelFadeIn.Subscribe(value);
        remove => Single.Current?.onLevelFadeIn.Unsubscribe(value);
    }

    public static event Action<SceneState> OnStateChanged
    {
        add => Instance?.onStateChanged.Subscribe(value);
        remove => Instance?.onStateChanged.Unsubscribe(value);
    }

    /// <summary>Where the saved game goes on, for the main menu. Whoever arrives in a level has used it up.</summary>
    public static SceneEntryPoint? QueuedEntryPoint
    {
        get => queuedEntryPoint;
        set => queuedEntryPoint = value;
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>The place where the game goes on: the next level's entrance as soon as one is on the way to it.</summary>
    public void GetState(IWriter writer) => writer.Write((int)PlaceToContinue);

    public void SetState(IReader reader)
    {
        var saved = (SceneEntryPoint)reader.ReadInt32();
        if (saved != EntryPoint) queuedEntryPoint ??= saved;
    }

    public void ClearState()
    {
        currentSceneMapping = null;
        queuedEntryPoint = null;
    }

    public void MigrateLocalization() => sceneNames.Migrate();

    public override string ToString() => nameof(SceneManager);

    protected override void OnStart()
    {
        if (!Single.Claim(this)) Destroy();
    }

    protected override void OnFrame()
    {
        UpdateState();
        UpdateSetBack();
    }

    /// <summary>Everybody has said by now whether he still covers the screen.</summary>
    protected override void OnAfterFrame()
    {
        var isBehindMap = LoadScreen.IsLoaded && State is SceneState.TargetSceneLoad or SceneState.TargetSceneReady;
        Display.IsCovered = isBehindMap || ScreenFadeManager.ScreenFader is { IsCovered: true };
    }

    protected override void OnFocusChanged(bool hasFocus) => isAway = !hasFocus;

    internal static SceneEntryPoint PlaceToContinue =>
        NextEntryPoint is { } next && IsEntryPointPlayable(next) ? next : EntryPoint;

    /// <summary>Also a game that begins in the middle of a level has somebody who knows where it is.</summary>
    [InitializeAssets]
    private static void Prepare() => EnsureExistence();

    private void Initialize()
    {
        sceneNames.Initialize();
        // Which bundle holds a scene is known only once all are built.
        if (AssetManager.Initializer is not null)
            foreach (var mapping in sceneMappings) mapping.owner ??= AssetManager.GetAssetBundle(mapping.Name);
        BuildTables();
        Transform.SetParent(ManagerRoot.PersistentRoot);
        Scenes.ActivatesLoaded = true;
        // It begins the load of the level's state, also where nobody sends signals.
        Scenes.Loaded += static (_, _) =>
        {
            if (IsLevelInGameWorld()) ActivatableManager.EnsureExistence();
        };
        SetState(SceneState.None);
    }
}
