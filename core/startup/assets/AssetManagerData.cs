using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>The bundles of this build, the bundles that are open, and the scenes that are being loaded.</summary>
public sealed class AssetManagerData : DataAsset
{
    public const string DATA_RESOURCE_PATH = "AssetManager/Data";

    public SceneMapping? applicationStartTarget;
    public List<BundleMapping> allBundles = [];
    public List<BundleMapping> neverUnloadedBundles = [];
    public BundleIncludeManifest? includedBundles;

    private readonly List<SceneLoadOperation> sceneLoadOperations = [];
    private readonly List<SceneLoadOperation> completedSceneLoadOperations = [];
    private IAssetHandler? assetHandler;
    private HashSet<BundleMapping>? neverUnloadedInternal;

    /// <summary>The scene that opens after the start-up.</summary>
    public SceneMapping? ApplicationStartTarget => applicationStartTarget;

    public List<BundleMapping> AllBundles => allBundles;
    public BundleIncludeManifest? IncludedBundles => includedBundles;

    /// <summary>The asset names of each bundle, recorded when it was first loaded.</summary>
    public Dictionary<BundleMapping, string[]> AssetNames { get; } = [];

    /// <summary>Every bundle that has finished loading; the value is null if loading failed.</summary>
    public Dictionary<BundleMapping, Bundle?> AssetBundles { get; } = [];

    public IEnumerable<BundleMapping> LoadedBundles => AssetBundles.Keys;

    /// <summary>The source of bundles. It can't change after the start-up.</summary>
    public IAssetHandler? AssetHandler
    {
        get => assetHandler;
        set
        {
            if (AssetManager.IsInitialized)
                throw new InvalidOperationException("AssetHandler cannot be changed after initialization is complete");
            assetHandler = value;
        }
    }

    /// <summary>The bundles that stay open until the program ends, with their dependencies.</summary>
    public HashSet<BundleMapping> NeverUnloaded
    {
        get
        {
            if (neverUnloadedInternal is not null) return neverUnloadedInternal;
            neverUnloadedInternal = [];
            foreach (var mapping in neverUnloadedBundles) neverUnloadedInternal.UnionWith(mapping.inclusiveDependencies);
            return neverUnloadedInternal;
        }
    }

    public void ClearPersistentData() => allBundles.Clear();

    public void AddSceneLoadOperation(SceneLoadOperation operation)
    {
        sceneLoadOperations.Add(operation);
        operation.OnOperationComplete += HandleSceneOperationComplete;
    }

    public void RemoveSceneLoadOperation(SceneLoadOperation operation) => completedSceneLoadOperations.Add(operation);

    public void Update()
    {
        foreach (var operation in completedSceneLoadOperations) sceneLoadOperations.Remove(operation);
        completedSceneLoadOperations.Clear();
        // Iterated by index, because a completion handler may start to load another scene.
        for (var i = 0; i < sceneLoadOperations.Count; i++) sceneLoadOperations[i].Update();
    }

    public override string ToString() => "AssetManager Data";

    internal void Record(BundleMapping mapping, Bundle? bundle)
    {
        AssetNames.TryAdd(mapping, AssetManager.GetAllAssetNamesSafe(bundle));
        AssetBundles[mapping] = bundle;
    }

    private void HandleSceneOperationComplete(SceneLoadOperation operation) => completedSceneLoadOperations.Add(operation);
}
