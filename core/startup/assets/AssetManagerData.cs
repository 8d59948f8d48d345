using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>The bundles of this build, which of them are open, and the scenes on their way.</summary>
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

    /// <summary>The scene that opens when the start-up has ended.</summary>
    public SceneMapping? ApplicationStartTarget => applicationStartTarget;

    public List<BundleMapping> AllBundles => allBundles;
    public BundleIncludeManifest? IncludedBundles => includedBundles;

    /// <summary>The names of each bundle's assets as they were when it was first loaded.</summary>
    public Dictionary<BundleMapping, string[]> AssetNames { get; } = [];

    /// <summary>Every bundle whose load has ended; nothing beside those that failed.</summary>
    public Dictionary<BundleMapping, Bundle?> AssetBundles { get; } = [];

    public IEnumerable<BundleMapping> LoadedBundles => AssetBundles.Keys;

    /// <summary>Fixed once the start-up has ended.</summary>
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

    /// <summary>The bundles that stay open for the whole run, with all that they need.</summary>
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

    /// <summary>Advances every scene on its way.</summary>
    public void Update()
    {
        foreach (var operation in completedSceneLoadOperations) sceneLoadOperations.Remove(operation);
        completedSceneLoadOperations.Clear();
        // By index: who hears that a scene is complete may ask for the next one.
        for (var i = 0; i < sceneLoadOperations.Count; i++) sceneLoadOperations[i].Update();
    }

    public override string ToString() => "AssetManager Data";

    /// <summary>Notes down how the load of a bundle has ended.</summary>
    internal void Record(BundleMapping mapping, Bundle? bundle)
    {
        AssetNames.TryAdd(mapping, AssetManager.GetAllAssetNamesSafe(bundle));
        AssetBundles[mapping] = bundle;
    }

    private void HandleSceneOperationComplete(SceneLoadOperation operation) => completedSceneLoadOperations.Add(operation);
}
