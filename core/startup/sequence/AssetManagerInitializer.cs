using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Assets;

/// <summary>Runs the start-up steps one after another and then opens the first scene. A failed step doesn't stop the others.</summary>
public sealed class AssetManagerInitializer
{
    private List<IAssetInitializer> initializers = [];

    public enum InitializationStep
    {
        PreInitialization = -1,
        Initializing = 0,
        Done = 1,
    }

    public InitializationStep Step { get; set; } = InitializationStep.PreInitialization;

    public void Initialize()
    {
        if (!Application.IsRunning || Step != InitializationStep.PreInitialization) return;
        Step = InitializationStep.Initializing;
        _ = RunInitializers();
        Updater.UpdateEvent += Update;
    }

    // Steps that complete synchronously finish before the first frame; the others continue while the first scene runs.
    private async Task RunInitializers()
    {
        try
        {
            initializers = AssetInitializerLoadOrder.FromResources().Initializers
                .Where(static entry => entry is { enabled: true, Type: not null }).Select(Create)
                .OfType<IAssetInitializer>().ToList();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
            return;
        }

        foreach (var initializer in initializers.ToArray())
        {
            var result = await Run(initializer);
            var name = initializer.GetType().Name;
            if (result.status == AssetResultCode.Failure) EngineLog.Error($"The start-up step {name} has failed. {result.message}");
            if (!ReferenceEquals(result.initializer, initializer))
                EngineLog.Error(
                    $"The start-up step {name} returned a result with the initializer {result.initializer?.GetType().Name ?? "null"}. "
                    + "The initializer must be the step itself.");
            // Removes the step that has just run, even if its result names another step by mistake.
            initializers.Remove(initializer);
        }
    }

    private static IAssetInitializer? Create(SerializedAssetInitializer entry)
    {
        try
        {
            if (entry.CreateInstance() is { } initializer) return initializer;
            EngineLog.Error($"The start-up step {entry.Type!.Name} can't run, because it isn't an {nameof(IAssetInitializer)}.");
        }
        catch (Exception error)
        {
            EngineLog.Error($"The start-up step {entry.Type!.Name} can't be created: {error}");
        }

        return null;
    }

    private static async Task<AssetInitializationResult> Run(IAssetInitializer initializer)
    {
        try
        {
            return await initializer.Initialize(AssetManager.Data);
        }
        catch (Exception error)
        {
            return new AssetInitializationResult(initializer, error.ToString(), AssetResultCode.Failure);
        }
    }

    private void Update()
    {
        if (initializers.Count > 0) return;
        Updater.UpdateEvent -= Update;
        Step = InitializationStep.Done;
        LoadInitialScene(AssetManager.Data.applicationStartTarget);
    }

    private static void LoadInitialScene(SceneMapping? target)
    {
        if (target is not null) target.LoadSceneAsync(SceneLoadMode.Single).AllowSceneActivation = true;
    }
}
