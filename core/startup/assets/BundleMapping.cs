using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>A bundle and the bundles it needs. Two mappings of one name are the same bundle.</summary>
public sealed partial class BundleMapping : DataAsset, IEquatable<BundleMapping>
{
    /// <summary>The bundle's file name in lower case.</summary>
    public string fullName = "";

    /// <summary>This bundle itself and every one that it needs, directly or not.</summary>
    public List<BundleMapping> inclusiveDependencies = [];

    /// <summary>The bundles that need this one, for tools.</summary>
    public List<BundleMapping> dependants = [];

    public bool compressBundle = true;

    private string? runtimePath;

    public new string Name => fullName;

    /// <summary>Set once a load has failed. The bundle counts as loaded then, so that nobody waits for it.</summary>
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

    /// <summary>What two bundles both need.</summary>
    public static IEnumerable<BundleMapping> DependencyIntersection(BundleMapping a, BundleMapping b) =>
        a.inclusiveDependencies.Where(b.inclusiveDependencies.Contains);

    public IEnumerable<BundleMapping> GetMissingDependencies() => inclusiveDependencies.Where(static mapping => !mapping.IsLoadedSelf);

    public Task LoadSelf() => IsLoadedSelf ? Task.CompletedTask : AssetManager.LoadBundleMappingAsync(this);

    /// <summary>Starts to load whatever is missing; the states of the bundles tell when that is done.</summary>
    public void LoadAll() => _ = LoadAllTask();

    public Task LoadAllTask() =>
        Task.WhenAll(GetMissingDependencies().Select(static mapping => AssetManager.LoadBundleMappingAsync(mapping)).ToArray());

    public Task<EngineObject[]> LoadAllAssets() => LoadAllAssets<EngineObject>();

    /// <summary>Every asset of a type, once the bundle and what it needs are open.</summary>
    public async Task<T[]> LoadAllAssets<T>() where T : EngineObject
    {
        if (!IsLoaded) await LoadAllTask();
        return AssetManager.LoadAllAssetsSafe<T>(AssetBundle);
    }

    public Task<T?> LoadAsset<T>(string assetName) where T : EngineObject => LoadAssetByPath<T>(assetName);

    /// <summary>The asset of this name, or the first one whose path contains it.</summary>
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

    /// <summary>Closes the bundle with all that came from it, unless it must stay open.</summary>
    public void UnloadSelf() => AssetManager.UnloadBundleMapping(this, true);

    public void UnloadAll()
    {
        foreach (var mapping in inclusiveDependencies) mapping.UnloadSelf();
    }

    public bool Equals(BundleMapping? other) => other is not null && other.fullName == fullName;
    public override bool Equals(object? other) => Equals(other as BundleMapping);
    public override int GetHashCode() => StringComparer.Ordinal.GetHashCode(fullName);
    public override string ToString() => $"{(IsLoadedSelf ? "[LOADED]" : "")} BundleMapping ({fullName})";

    // Components are found on the template that carries them. What was loaded first is asked again for later names.
    private T? RetrieveObject<T>(ref EngineObject? loaded, string asset, Type type) where T : EngineObject
    {
        if (!typeof(Component).IsAssignableFrom(type)) return (loaded ??= AssetManager.LoadAssetSafe<T>(AssetBundle, asset)) as T;
        loaded ??= AssetManager.LoadAssetSafe<SceneObject>(AssetBundle, asset);
        return (loaded as SceneObject)?.Get<T>();
    }
}
