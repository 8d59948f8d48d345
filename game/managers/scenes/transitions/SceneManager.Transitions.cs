using Engine;
using QuenbyCore.Assets;

/// <summary>Performs the transition from one scene to the next.</summary>
public sealed partial class SceneManager
{
    /// <summary>Whether the last snapshot of the previous level was requested.</summary>
    private bool hasSaved;

    public static SceneState State { get; private set; }

    public static SceneLoadOperation? CurrentSceneOperation { get; private set; }

    public static SceneTransition? CurrentSceneTransition { get; internal set; }

    /// <summary>Whether a transition to another scene is running.</summary>
    public static bool IsChangingScene => CurrentSceneTransition is not null;

    public static SceneEntryPoint? NextEntryPoint => CurrentSceneTransition?.To.ToEntrypoint();

    public bool OperationComplete => CurrentSceneOperation is { IsCompleted: true };

    /// <summary>Whether the final state of the previous level must still be saved.</summary>
    public bool SavePending { get; private set; }

    /// <summary>Whether the saved state of the new level must still be loaded.</summary>
    public bool LoadPending { get; private set; }

    public static void LoadScene(SceneEntryPoint target, LoadMode mode, bool doSave) => LoadScene(GetSceneMapping(target), mode, doSave);

    public static void LoadScene(SceneIdentifier target, LoadMode mode, bool doSave)
    {
        if (target >= 0) LoadScene(GetSceneMapping(target), mode, doSave);
    }

    /// <summary>
    /// Changes to another scene. During a scene change, the call replaces the target until the screen is covered, and is then ignored.
    /// </summary>
    public static void LoadScene(SceneMapping target, LoadMode mode, bool doSave)
    {
        if (Instance is not { } manager) return;
        if (!manager.MayLoadScene())
        {
            Log.DebugNoContext("The transition to {0} is ignored, because another one is in progress ({1}).", target, way);
            return;
        }

        manager.onExitLevel.Invoke();
        manager.hasSaved = manager.SavePending = false;
        CurrentSceneTransition = new SceneTransition(CurrentSceneTransition?.From ?? CurrentSceneMapping, target, mode, doSave);
        AnalyticsManager.OnSceneExit(CurrentSceneTransition);
        manager.SetState(SceneState.SceneTransitionActivation);
    }

    public static void RestartScene() => LoadScene(EntryPoint, LoadMode.UseLoadscreen, doSave: false);

    public static void UnloadLoadScene() => Instance?.loadScreen?.UnloadSceneAsync();

    /// <summary>
    /// Returns whether a scene can be requested now: as a new transition, the next step of a running one, or its new target.
    /// </summary>
    private bool MayLoadScene()
    {
        if (way == Way.None) return TryBegin(Way.Gate);
        if (CurrentSceneTransition is null) return way is not (Way.Death or Way.LoadCheckpoint) && ScreenFadeManager.IsCovered;
        var isLeaving = State is SceneState.IntermediateSceneStartTransition or SceneState.TargetSceneStartTransition;
        return way == Way.Gate && isLeaving && !ScreenFadeManager.IsCovered;
    }

    private void SetState(SceneState state)
    {
        State = state;
        Enter(state);
        // Entering a state can immediately lead to the next state, which raises the event itself. The event is then raised for the next
        // state a second time here.
        onStateChanged.Invoke(State);
    }

    private void Enter(SceneState state)
    {
        switch (state)
        {
            case SceneState.None or SceneState.TargetSceneReady:
                Scenes.IsHurried = false;
                break;
            case SceneState.SceneTransitionActivation:
                var usesMap = CurrentSceneTransition!.LoadMode == LoadMode.UseLoadscreen && loadScreen is not null;
                SetState(usesMap ? SceneState.IntermediateSceneStartTransition : SceneState.TargetSceneStartTransition);
                break;
            case SceneState.IntermediateSceneStartTransition:
                Load(loadScreen!, SceneLoadMode.Single);
                Cover();
                break;
            case SceneState.IntermediateSceneLoad:
                CurrentSceneOperation!.AllowSceneActivation = true;
                break;
            case SceneState.IntermediateSceneReady:
                TimeManager.Instance.PauseGame();
                break;
            case SceneState.TargetSceneStartTransition:
                Load(CurrentSceneTransition!.To, SceneLoadMode.Single);
                Cover();
                break;
            case SceneState.TargetSceneLoad:
                Approach(CurrentSceneTransition!);
                break;
            case SceneState.TargetSceneStart:
                Arrive();
                break;
        }
    }

    private void UpdateState()
    {
        var isFading = ScreenFadeManager.IsFading;
        switch (State)
        {
            case SceneState.IntermediateSceneStartTransition when !isFading && HasLeft():
                SetState(SceneState.IntermediateSceneLoad);
                break;
            case SceneState.IntermediateSceneLoad when OperationComplete:
                if (CurrentSceneOperation!.Failed) GoStraight();
                else FinishOperation(SceneState.IntermediateSceneReady);
                break;
            case SceneState.IntermediateSceneReady when !isFading && (LoadScreen.IsLoaded || !LoadScreen.HasInstance):
                UnloadUnusedAssets(CurrentSceneTransition!.From, CurrentSceneTransition.To);
                Load(CurrentSceneTransition.To, SceneLoadMode.Additive);
                SetState(SceneState.TargetSceneLoad);
                break;
            case SceneState.TargetSceneStartTransition when !isFading && HasLeft():
                SetState(SceneState.TargetSceneLoad);
                break;
            case SceneState.TargetSceneLoad when !isFading && OperationComplete:
                if (CurrentSceneOperation!.Failed) GoHome();
                else if (IsAsSaved() && Display.IsReady) FinishOperation(SceneState.TargetSceneReady);
                break;
            case SceneState.TargetSceneReady when !IsBehindMap || (!isFading && IsConfirmed):
                SetState(SceneState.TargetSceneStart);
                break;
            case SceneState.TargetSceneStart when !isFading:
                SetState(SceneState.None);
                break;
        }
    }

    /// <summary>
    /// Whether the map covers the scene. The load mode is checked, too, because the map of the previous transition may still be closing.
    /// </summary>
    private static bool IsBehindMap => CurrentSceneTransition!.LoadMode == LoadMode.UseLoadscreen && LoadScreen.HasInstance;

    /// <summary>Whether the player has pressed a button to leave the map.</summary>
    internal static bool IsConfirmed => InputManager.MenuAction.Select.WasPressed || InputManager.UseKeyWentDown
        || InputManager.AnyMouseButtonWasPressed;

    private void FinishOperation(SceneState next)
    {
        CurrentSceneOperation = null;
        SetState(next);
    }

    /// <summary>Starts to load a scene. The scene opens only when its activation is allowed.</summary>
    private static void Load(SceneMapping scene, SceneLoadMode mode)
    {
        // If a scene is already being loaded, it was the previous target of the transition and is no longer needed.
        if (CurrentSceneOperation is { } forgotten) AssetManager.ForgetSceneLoadOperation(forgotten);
        CurrentSceneOperation = scene.LoadSceneAsync(mode);
    }

    /// <summary>Fades out the screen, and pauses the game once it is covered.</summary>
    private static void Cover()
    {
        if (ScreenFadeManager.IsCovered) TimeManager.Instance.PauseGame();
        ScreenFadeManager.ScreenFader?.FadeOut(TimeManager.Instance.PauseGame);
    }

    /// <summary>
    /// Returns whether the previous level can be closed. The first call pauses the game and requests the level's last snapshot, which must
    /// be complete before the level is closed.
    /// </summary>
    private bool HasLeft()
    {
        if (!hasSaved)
        {
            hasSaved = true;
            Scenes.IsHurried = true;
            TimeManager.Instance.PauseGame();
            if (CurrentSceneTransition!.DoSave && SaveManager.Instance.CanSaveLevel) Save();
        }

        return !SavePending || !SaveManager.Instance.IsSaving;
    }

    private void Save()
    {
        SavePending = true;
        SaveManager.Instance.Save(force: true, () =>
        {
            SavePending = false;
            SaveManager.Instance.ForceFlushToDisk();
        });
    }

    private void Approach(SceneTransition transition)
    {
        SaveManager.Instance.LeaveLevel();
        LoadPending = IsLevelInGameWorld(transition.To);
        if (LoadPending) SaveManager.OnPostLoad += EndLoadPending;
        currentSceneMapping = transition.To;
        if (LoadPending && IsLevelInGameWorld(transition.From)) SaveManager.Instance.IsRestartCacheDirty = true;
        // If the map is shown, the next scene is activated by the map instead.
        if (!IsBehindMap) CurrentSceneOperation!.AllowSceneActivation = true;
        TimeManager.Instance.PauseGame();
        // Hidden again by the map when the scene is ready, or by the fader when the screen fades in.
        if (PersistentUIManager.HasInstance) PersistentUIManager.LoadingIndicator?.DoFade(LoadingIndicator.Fade.ToOpaque);
    }

    private void EndLoadPending()
    {
        LoadPending = false;
        SaveManager.OnPostLoad -= EndLoadPending;
    }

    /// <summary>
    /// Returns whether the level has been loaded and a snapshot exists to which the level can return after the hero's death.
    /// </summary>
    private bool IsAsSaved()
    {
        if (!IsLevelInGameWorld()) return true;
        if (LoadPending && SaveManager.Instance.HasLoadedLevel)
        {
            this.Error("The level {0} can't be played, because it has no hero.", Scenes.Active);
            EndLoadPending();
        }

        return !LoadPending && !SaveManager.Instance.NeedsSnapshot;
    }

    /// <summary>Starts the new scene and fades it in.</summary>
    internal void Arrive()
    {
        CurrentSceneTransition = null;
        if (IsLevelInGameWorld())
        {
            queuedEntryPoint = null;
            InputManager.ActivateInputSet(InputSet.Game);
        }

        End();
        onLevelFadeIn.Invoke();
    }

    /// <summary>Continues without the load screen, because it can't be opened.</summary>
    private void GoStraight()
    {
        this.Error("The loading screen can't be opened, so the level changes without it. See the earlier error for the cause.");
        CurrentSceneTransition = new SceneTransition(CurrentSceneTransition!.From, CurrentSceneTransition.To, LoadMode.DirectTransition,
            doSave: false);
        SetState(SceneState.TargetSceneStartTransition);
    }

    /// <summary>Opens the main menu if the next scene can't be opened. The screen would otherwise stay black.</summary>
    private void GoHome()
    {
        var failed = CurrentSceneTransition!.To;
        EndLoadPending();
        if (failed.ToSceneIdentifier() == SceneIdentifier.MainMenu)
        {
            this.Error("The main menu can't be opened, because its scene can't be loaded. An earlier error contains the cause.");
            FinishOperation(SceneState.TargetSceneReady);
            return;
        }

        this.Error("The main menu is opened, because the scene {0} can't be loaded. An earlier error contains the cause.", failed);
        CurrentSceneTransition = new SceneTransition(null, GetSceneMapping(SceneIdentifier.MainMenu), LoadMode.DirectTransition,
            doSave: false);
        SetState(SceneState.TargetSceneStartTransition);
    }

    /// <summary>Unloads the bundles that only the previous scene needed.</summary>
    private void UnloadUnusedAssets(SceneMapping? from, SceneMapping to)
    {
        if (!unloadAssetsBetweenScenes || from?.Owner is not { } left || to.Owner is not { } entered) return;
        var map = loadScreen?.Owner;
        foreach (var bundle in left.inclusiveDependencies)
            if (!entered.inclusiveDependencies.Contains(bundle) && map?.inclusiveDependencies.Contains(bundle) != true) bundle.UnloadSelf();
        Scenes.ReleaseUnusedAssets();
    }
}
