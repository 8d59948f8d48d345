using System;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Assets;

/// <summary>A scene on its way in two stages: its bundles, then the scene itself, which rests
/// before it opens until that is allowed.</summary>
public sealed class SceneLoadOperation(SceneMapping mapping, SceneLoadMode loadSceneMode, LoadMode loadMode) : AsyncResult
{
    /// <summary>A little below the point at which the scene rests, so that rounding does not hide it.</summary>
    public const float PROGRESS_BLOCK_POINT = 0.899f;

    private const float ActivationPoint = 0.9f;

    private SceneLoad? sceneOperation;
    private AssetBundleGroupCreateRequest? assetOperation;
    private bool allowSceneActivation;

    /// <summary>How far a load has come.</summary>
    public enum LoadState
    {
        Idle = 0,
        LoadingAssets = 1,
        LoadingScene = 2,
        WaitingForSceneActivation = 3,
        Done = 4,
    }

    /// <summary>The scene is open, or there is none. Each handler is called once.</summary>
    public event Action<SceneLoadOperation>? OnOperationComplete;

    /// <summary>The scene could open now. Each handler is called once.</summary>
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

    /// <summary>Asking also moves the load on, by one stage at most.</summary>
    public override bool IsCompleted
    {
        get
        {
            if (loadMode == LoadMode.Blocking) return true;
            // The bundles have done their part once the scene is on its way, and may close.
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

    /// <summary>True when the load is over without a scene.</summary>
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

    // Scenes load in the frames to come, so nobody may stand still for them.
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
