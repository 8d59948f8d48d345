using System;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Assets;

/// <summary>Loads a scene in two stages: first its bundles, then the scene itself, which opens only after it has been allowed to.</summary>
public sealed class SceneLoadOperation(SceneMapping mapping, SceneLoadMode loadSceneMode, LoadMode loadMode) : AsyncResult
{
    /// <summary>
    /// Loading progress at which a scene waits for permission to open. Slightly lower than the engine's value of 0.9, because of rounding
    /// errors.
    /// </summary>
    public const float PROGRESS_BLOCK_POINT = 0.899f;

    private const float ActivationPoint = 0.9f;

    private SceneLoad? sceneOperation;
    private AssetBundleGroupCreateRequest? assetOperation;
    private bool allowSceneActivation;

    public enum LoadState
    {
        Idle = 0,
        LoadingAssets = 1,
        LoadingScene = 2,
        WaitingForSceneActivation = 3,
        Done = 4,
    }

    /// <summary>Raised when the scene is open or loading has failed. Each handler is called once.</summary>
    public event Action<SceneLoadOperation>? OnOperationComplete;

    /// <summary>Raised when the scene is ready to open. Each handler is called once.</summary>
    public event Action<SceneLoadOperation>? OnActivationPointReached;

    public SceneMapping SceneMapping => mapping;

    public bool AllowSceneActivation
    {
        get => allowSceneActivation;
        set
        {
            allowSceneActivation = value;
            if (sceneOperation is not null) sceneOperation.AllowActivation = value;
        }
    }

    /// <summary>Whether loading has finished. Reading this property also advances the operation by at most one stage.</summary>
    public override bool IsCompleted
    {
        get
        {
            if (loadMode == LoadMode.Blocking) return true;
            // Once the scene itself is loading, only its own progress counts, because its bundles may already be closed.
            if (sceneOperation is not null) return sceneOperation.IsDone;
            if (assetOperation is null)
            {
                assetOperation = mapping.LoadAssetsAsync();
                return false;
            }

            if (!assetOperation.IsCompleted) return false;
            sceneOperation = mapping.LoadSceneOperation(loadSceneMode, loadMode)!;
            sceneOperation.AllowActivation = allowSceneActivation;
            return sceneOperation.IsDone;
        }
    }

    /// <summary>Whether loading has ended without a scene.</summary>
    public bool Failed => sceneOperation is { Failed: true };

    public bool AssetsLoaded => assetOperation is { IsCompleted: true };
    public bool SceneBlockPointReached => SceneProgress >= PROGRESS_BLOCK_POINT;
    public float AssetProgress => assetOperation?.Progress ?? 0f;
    public float SceneProgress => sceneOperation?.Progress ?? 0f;
    public float TotalProgress => loadMode == LoadMode.Blocking ? 1f : (AssetProgress + SceneProgress) * 0.5f;

    public void SetAsActiveScene()
    {
        if (!mapping.IsActive && mapping.Scene is { } scene) Scenes.Active = scene;
    }

    public void Update()
    {
        if (SceneProgress >= ActivationPoint) Raise(ref OnActivationPointReached);
        if (IsCompleted) Raise(ref OnOperationComplete);
    }

    // Never blocks, because scenes load on the main thread during the following frames.
    public override bool WaitOne() => true;
    public override bool WaitOne(int millisecondsTimeout) => true;
    public override bool WaitOne(TimeSpan timeout) => true;
    public override bool WaitOne(int millisecondsTimeout, bool exitContext) => true;
    public override bool WaitOne(TimeSpan timeout, bool exitContext) => true;

    private void Raise(ref Action<SceneLoadOperation>? handlers)
    {
        var called = handlers;
        handlers = null;
        called?.Invoke(this);
    }
}
