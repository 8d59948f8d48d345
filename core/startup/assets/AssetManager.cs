using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;

namespace QuenbyCore.Assets;

/// <summary>Starts the game and gives access to its bundles and scenes.</summary>
public static class AssetManager
{
    private static AssetManagerData? data;
    private static ValueStore<bool>? debugLogging;

    static AssetManager() => CleanStart.Register(static () =>
    {
        data = null;
        debugLogging = null;
        Initializer = null;
        OnBundleMappingFailedToLoad = null;
        OnBundleUnloaded = null;
    });

    public static event Action<BundleMapping>? OnBundleMappingFailedToLoad;
    public static event Action<BundleMapping>? OnBundleUnloaded;

    /// <summary>Option for developers to log the loading of assets. Currently unused.</summary>
    public static ValueStore<bool> DebugLogging =>
        debugLogging ??= new ValueStore<bool>("AssetManager.Logging", ResourcesStorage.GetStorage("Storage"));

    public static AssetManagerInitializer? Initializer { get; private set; }

    public static bool IsInitialized => Initializer?.Step == AssetManagerInitializer.InitializationStep.Done;

    public static AssetManagerData Data => data.OrNull() ?? (data = Resources.Get<AssetManagerData>(AssetManagerData.DATA_RESOURCE_PATH)
        ?? throw new InvalidOperationException($"The resource {AssetManagerData.DATA_RESOURCE_PATH} is missing."));

    public static string AssetBundlesRuntimePath => "AssetBundles";

    /// <summary>Always false: assets always come from real bundles.</summary>
    public static bool AssetBundleSimulationMode => false;

    /// <summary>Called once, before the first frame: runs the start-up steps, which lead to the first scene.</summary>
    public static void OnApplicationLaunch()
    {
        // Read now, because the game can't run without a configuration and must report a missing one.
        data = Data;
        OnBundleMappingFailedToLoad = null;
        OnBundleUnloaded = null;
        _ = Task.Run(DelegateCache.Prepare);
        Initializer = new AssetManagerInitializer();
        Initializer.Initialize();
        // Subscribed after the start-up's own handler, so that a scene load requested by that handler is processed in the same frame.
        Updater.UpdateEvent += Update;
    }

    public static BundleMapping? GetAssetBundle(string name)
    {
        name = name.ToLowerInvariant();
        return Data.allBundles.Find(mapping => mapping.fullName == name);
    }

    /// <summary>A failure is logged and marks the bundle as invalid, so that no caller waits for it.</summary>
    public static async Task<Bundle?> LoadBundleMappingAsync(BundleMapping mapping)
    {
        Bundle? bundle = null;
        try
        {
            var handler = Data.AssetHandler ?? throw new InvalidOperationException("AssetManagerData.AssetHandler isn't set.");
            bundle = await handler.LoadAssetBundle(mapping);
        }
        catch (Exception error)
        {
            // Several callers may have requested the same bundle; its failure is logged once.
            if (!mapping.IsInvalid) EngineLog.Error($"The bundle {mapping.fullName} could not be loaded: {error.Message}", mapping);
        }

        if (bundle is null && !mapping.IsInvalid)
        {
            mapping.IsInvalid = true;
            OnBundleMappingFailedToLoad?.Invoke(mapping);
        }

        Data.Record(mapping, bundle);
        return bundle;
    }

    /// <summary>Loads several bundles in parallel. The results are in the order of the mappings.</summary>
    public static Task<Bundle?[]> LoadBundleMappings(IEnumerable<BundleMapping> mappings) =>
        Task.WhenAll(mappings.Select(LoadBundleMappingAsync).ToArray());

    public static AssetBundleGroupCreateRequest LoadBundleMappings(BundleMapping[] mappings) => new(mappings);

    public static void UnloadBundleMapping(BundleMapping mapping, bool unloadAllLoadedObjects)
    {
        if (!mapping.IsLoadedSelf || Data.NeverUnloaded.Contains(mapping)) return;
        mapping.AssetBundle?.Unload(unloadAllLoadedObjects);
        Data.AssetBundles.Remove(mapping);
        OnBundleUnloaded?.Invoke(mapping);
    }

    public static string[] GetAllAssetNamesSafe(Bundle? bundle) => bundle.Exists() ? [.. bundle.AssetNames] : [];
    public static T[] LoadAllAssetsSafe<T>(Bundle? bundle) where T : EngineObject => bundle.Exists() ? bundle.GetAll<T>() : [];
    public static T? LoadAssetSafe<T>(Bundle? bundle, string name) where T : EngineObject => bundle.OrNull()?.Get<T>(name);

    public static void RegisterSceneLoadOperation(SceneLoadOperation operation) => Data.AddSceneLoadOperation(operation);

    /// <summary>Drops the load operation of a scene that is no longer needed and will never open.</summary>
    public static void ForgetSceneLoadOperation(SceneLoadOperation operation) => Data.RemoveSceneLoadOperation(operation);

    private static void Update() => Data.Update();
}
