using System;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Changes scenes and coordinates all transitions that cover the screen. Only one can run at a time.</summary>
public sealed partial class SceneManager : Component, IState, IStateClearable, IManualLocalizationMigrator
{
    /// <summary>All scenes of the game. A level has one mapping for each of its entry points.</summary>
    public SceneMapping[] sceneMappings = [];

    public SceneNames sceneNames = new();

    /// <summary>The scene with the map that is shown while the next level is loading.</summary>
    public SceneMapping? loadScreen;

    /// <summary>Whether to unload the previous level's bundles if the next one doesn't need them.</summary>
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

    /// <summary>Null until the manager's template has been loaded at start-up.</summary>
    public static SceneManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;

    /// <summary>Raised when a transition to another scene starts.</summary>
    public static event Action OnExitLevel
    {
        add => Instance?.onExitLevel.Subscribe(value);
        remove => Single.Current?.onExitLevel.Unsubscribe(value);
    }

    /// <summary>Raised when the transition to a level has ended and the level starts to fade in.</summary>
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

    /// <summary>The entry point at which the saved game continues, as used by the main menu. Null after a level has opened.</summary>
    public static SceneEntryPoint? QueuedEntryPoint
    {
        get => queuedEntryPoint;
        set => queuedEntryPoint = value;
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Saves where the game continues. During a transition, this is already the next level.</summary>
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

    /// <summary>Updates whether the display is covered. Runs at the end of the frame, after all changes by components.</summary>
    protected override void OnAfterFrame()
    {
        var isBehindMap = LoadScreen.IsLoaded && State is SceneState.TargetSceneLoad or SceneState.TargetSceneReady;
        Display.IsCovered = isBehindMap || ScreenFadeManager.ScreenFader is { IsCovered: true };
    }

    protected override void OnFocusChanged(bool hasFocus) => isAway = !hasFocus;

    internal static SceneEntryPoint PlaceToContinue =>
        NextEntryPoint is { } next && IsEntryPointPlayable(next) ? next : EntryPoint;

    /// <summary>
    /// Creates the manager at start-up, because the current scene must be known even if the game starts in the middle of a level.
    /// </summary>
    [InitializeAssets]
    private static void Prepare() => EnsureExistence();

    private void Initialize()
    {
        sceneNames.Initialize();
        // The bundles of the scenes are assigned at run time, because they are known only after all bundles have been built.
        if (AssetManager.Initializer is not null)
            foreach (var mapping in sceneMappings) mapping.owner ??= AssetManager.GetAssetBundle(mapping.Name);
        BuildTables();
        Transform.SetParent(ManagerRoot.PersistentRoot);
        Scenes.ActivatesLoaded = true;
        // The ActivatableManager starts to load the level's state, so it must also exist in levels that send no signals.
        Scenes.Loaded += static (_, _) =>
        {
            if (IsLevelInGameWorld()) ActivatableManager.EnsureExistence();
        };
        SetState(SceneState.None);
    }
}
