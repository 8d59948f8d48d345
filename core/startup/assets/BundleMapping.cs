using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Describes a bundle and its dependencies. Two mappings with the same name are equal.</summary>
public sealed partial class BundleMapping : DataAsset, IEquatable<BundleMapping>
{
    /// <summary>The bundle's file name in lower case.</summary>
    public string fullName = "";

    /// <summary>This bundle and all its direct and indirect dependencies.</summary>
    public List<BundleMapping> inclusiveDependencies = [];

    /// <summary>The bundles that depend on this one; used by tools.</summary>
    public List<BundleMapping> dependants = [];

    public bool compressBundle = true;

    private string? runtimePath;

    public new string Name => fullName;

    /// <summary>Whether loading has failed. An invalid bundle counts as loaded, so that no caller waits for it.</summary>
    public bool IsInvalid { get; internal set; }

    public long FileSize { get; set; }
    public string Path => runtimePath ??= $"{AssetManager.AssetBundlesRuntimePath}/{fullName}";

    public Bundle? AssetBundle
    {
        get => AssetManager.Data.AssetBundles.GetValueOrDefault(this);
        set => AssetManager.Data.AssetBundles[this] = value;
    }

    public string[]? AssetNames => AssetManager.Data.AssetNames.GetValueOrDefault(this);
    public bool IsLoadedSelf => IsInvalid || AssetBundle.Exists();
    public bool IsLoaded => inclusiveDependencies.TrueForAll(static mapping => mapping.IsLoadedSelf);
    public float Progress => IsLoadedSelf ? 1f : 0f;

    /// <summary>Returns the common dependencies of two bundles.</summary>
    public static IEnumerable<BundleMapping> DependencyIntersection(BundleMapping a, BundleMapping b) =>
        a.inclusiveDependencies.Where(b.inclusiveDependencies.Contains);

    public IEnumerable<BundleMapping> GetMissingDependencies() => inclusiveDependencies.Where(static mapping => !mapping.IsLoadedSelf);

    public Task LoadSelf() => IsLoadedSelf ? Task.CompletedTask : AssetManager.LoadBundleMappingAsync(this);

    /// <summary>Starts loading the bundle and its missing dependencies. The bundles' states show when they are loaded.</summary>
    public void LoadAll() => _ = LoadAllTask();

    public Task LoadAllTask() =>
        Task.WhenAll(GetMissingDependencies().Select(static mapping => AssetManager.LoadBundleMappingAsync(mapping)).ToArray());

    public Task<EngineObject[]> LoadAllAssets() => LoadAllAssets<EngineObject>();

    /// <summary>Loads all assets of a type, after loading the bundle and its dependencies if necessary.</summary>
    public async Task<T[]> LoadAllAssets<T>() where T : EngineObject
    {
        if (!IsLoaded) await LoadAllTask();
        return AssetManager.LoadAllAssetsSafe<T>(AssetBundle);
    }

    public Task<T?> LoadAsset<T>(string assetName) where T : EngineObject => LoadAssetByPath<T>(assetName);

    /// <summary>Loads the asset with the given name, or the first one whose path contains it.</summary>
    public async Task<T?> LoadAssetByPath<T>(string assetName) where T : EngineObject
    {
        if (!IsLoaded) await LoadAllTask();
        assetName = assetName.ToLowerInvariant();
        EngineObject? loaded = null;
        var result = RetrieveObject<T>(ref loaded, assetName, typeof(T));
        foreach (var name in AssetNames ?? [])
        {
            if (result is not null) break;
            if (name.Contains(assetName, StringComparison.Ordinal)) result = RetrieveObject<T>(ref loaded, name, typeof(T));
        }

        return result;
    }

    /// <summary>Unloads the bundle and its assets, unless it must stay open.</summary>
    public void UnloadSelf() => AssetManager.UnloadBundleMapping(this, true);

    public void UnloadAll()
    {
        foreach (var mapping in inclusiveDependencies) mapping.UnloadSelf();
    }

    public bool Equals(BundleMapping? other) => other is not null && other.fullName == fullName;
    public override bool Equals(object? other) => Equals(other as BundleMapping);
    public override int GetHashCode() => StringComparer.Ordinal.GetHashCode(fullName);
    public override string ToString() => $"{(IsLoadedSelf ? "[LOADED]" : "")} BundleMapping ({fullName})";

    // Components aren't stored as separate assets, so the template that contains the component is loaded. The loaded object is reused for
    // further searches.
    private T? RetrieveObject<T>(ref EngineObject? loaded, string asset, Type type) where T : EngineObject
    {
        if (!typeof(Component).IsAssignableFrom(type)) return (loaded ??= AssetManager.LoadAssetSafe<T>(AssetBundle, asset)) as T;
        loaded ??= AssetManager.LoadAssetSafe<SceneObject>(AssetBundle, asset);
        return (loaded as SceneObject)?.Get<T>();
    }
}
