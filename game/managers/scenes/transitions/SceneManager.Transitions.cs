using Engine;
using QuenbyCore.Assets;

/// <summary>The way from one scene to the next, state by state.</summary>
public sealed partial class SceneManager
{
    /// <summary>The last snapshot of the level that is left has been asked for.</summary>
    private bool hasSaved;

    public static SceneState State { get; private set; }

    /// <summary>The scene that is being loaded.</summary>
    public static SceneLoadOperation? CurrentSceneOperation { get; private set; }

    public static SceneTransition? CurrentSceneTransition { get; internal set; }

    /// <summary>On the way from one scene to another.</summary>
    public static bool IsChangingScene => CurrentSceneTransition is not null;

    public static SceneEntryPoint? NextEntryPoint => CurrentSceneTransition?.To.ToEntrypoint();

    public bool OperationComplete => CurrentSceneOperation is { IsCompleted: true };

    /// <summary>The level that is left waits for its last snapshot.</summary>
    public bool SavePending { get; private set; }

    /// <summary>The level that has opened is not yet as the save knows it.</summary>
    public bool LoadPending { get; private set; }

    public static void LoadScene(SceneEntryPoint target, LoadMode mode, bool doSave) => LoadScene(GetSceneMapping(target), mode, doSave);

    public static void LoadScene(SceneIdentifier target, LoadMode mode, bool doSave)
    {
        if (target >= 0) LoadScene(GetSceneMapping(target), mode, doSave);
    }

    /// <summary>Does nothing while another way is under way. Until the screen is covered, a second
    /// gate may still change the goal.</summary>
    public static void LoadScene(SceneMapping target, LoadMode mode, bool doSave)
    {
        if (Instance is not { } manager) return;
        if (!manager.MayLoadScene())
        {
            Log.DebugNoContext("Nobody goes to {0} now: another way is under way ({1}).", target, way);
            return;
        }

        manager.onExitLevel.Invoke();
        manager.hasSaved = manager.SavePending = false;
        CurrentSceneTransition = new SceneTransition(CurrentSceneTransition?.From ?? CurrentSceneMapping, target, mode, doSave);
        AnalyticsManager.OnSceneExit(CurrentSceneTransition);
        manager.SetState(SceneState.SceneTransitionActivation);
    }

    /// <summary>The same level from its beginning.</summary>
    public static void RestartScene() => LoadScene(EntryPoint, LoadMode.UseLoadscreen, doSave: false);

    public static void UnloadLoadScene() => Instance?.loadScreen?.UnloadSceneAsync();

    /// <summary>A way of its own, the first step of another one, or another goal.</summary>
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
        // Entering may have led on at once: then everybody hears of that state twice.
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

    /// <summary>The map of the way before may still be folding up.</summary>
    private static bool IsBehindMap => CurrentSceneTransition!.LoadMode == LoadMode.UseLoadscreen && LoadScreen.HasInstance;

    /// <summary>The player has had enough of the map.</summary>
    internal static bool IsConfirmed => InputManager.MenuAction.Select.WasPressed || InputManager.UseKeyWentDown
        || InputManager.AnyMouseButtonWasPressed;

    private void FinishOperation(SceneState next)
    {
        CurrentSceneOperation = null;
        SetState(next);
    }

    /// <summary>Begins to load a scene, which opens only when that is allowed.</summary>
    private static void Load(SceneMapping scene, SceneLoadMode mode)
    {
        // On the way to a goal that counts no more, nobody waits for that one.
        if (CurrentSceneOperation is { } forgotten) AssetManager.ForgetSceneLoadOperation(forgotten);
        CurrentSceneOperation = scene.LoadSceneAsync(mode);
    }

    /// <summary>From the moment in which nothing can be seen, nothing moves.</summary>
    private static void Cover()
    {
        if (ScreenFadeManager.IsCovered) TimeManager.Instance.PauseGame();
        ScreenFadeManager.ScreenFader?.FadeOut(TimeManager.Instance.PauseGame);
    }

    /// <summary>A level goes only once its last moment is saved, behind the covered screen.</summary>
    private bool HasLeft()
    {
        if (!hasSaved)
        {
            hasSaved = true;
            Scenes.IsHurried = true;
            TimeManager.Instance.PauseGame();
            if (CurrentSceneTransition!.DoSave && SaveManager.Instance.LevelCounts) Save();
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
        // Behind the map, the map allows it.
        if (!IsBehindMap) CurrentSceneOperation!.AllowSceneActivation = true;
        TimeManager.Instance.PauseGame();
    }

    private void EndLoadPending()
    {
        LoadPending = false;
        SaveManager.OnPostLoad -= EndLoadPending;
    }

    /// <summary>The level has been loaded, and there is a snapshot of it to which a death leads back.</summary>
    private bool IsAsSaved()
    {
        if (!IsLevelInGameWorld()) return true;
        if (LoadPending && SaveManager.Instance.HasLoadedLevel)
        {
            this.Error("The level {0} has no hero, and nobody can play it.", Scenes.Active);
            EndLoadPending();
        }

        return !LoadPending && !SaveManager.Instance.NeedsSnapshot;
    }

    /// <summary>The scene begins, and the picture returns.</summary>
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

    /// <summary>There is no map to wait on.</summary>
    private void GoStraight()
    {
        this.Error("The load screen can't be opened; the way goes on without it.");
        CurrentSceneTransition = new SceneTransition(CurrentSceneTransition!.From, CurrentSceneTransition.To, LoadMode.DirectTransition,
            doSave: false);
        SetState(SceneState.TargetSceneStartTransition);
    }

    /// <summary>Whatever can't be opened must not leave the screen dark for ever.</summary>
    private void GoHome()
    {
        var failed = CurrentSceneTransition!.To;
        EndLoadPending();
        if (failed.ToSceneIdentifier() == SceneIdentifier.MainMenu)
        {
            this.Error("The main menu can't be opened.");
            FinishOperation(SceneState.TargetSceneReady);
            return;
        }

        this.Error("{0} can't be opened; the way leads to the main menu.", failed);
        CurrentSceneTransition = new SceneTransition(null, GetSceneMapping(SceneIdentifier.MainMenu), LoadMode.DirectTransition,
            doSave: false);
        SetState(SceneState.TargetSceneStartTransition);
    }

    /// <summary>Closes the bundles that only the old scene needed.</summary>
    private void UnloadUnusedAssets(SceneMapping? from, SceneMapping to)
    {
        if (!unloadAssetsBetweenScenes || from?.Owner is not { } left || to.Owner is not { } entered) return;
        var map = loadScreen?.Owner;
        foreach (var bundle in left.inclusiveDependencies)
            if (!entered.inclusiveDependencies.Contains(bundle) && map?.inclusiveDependencies.Contains(bundle) != true) bundle.UnloadSelf();
        Scenes.ReleaseUnusedAssets();
    }
}
