using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>A reference to an asset in a bundle. The asset is loaded on demand.</summary>
[Serializable]
public sealed class BundleReference
{
    [Serialized] private string assetGUID = "";
    [Serialized] private List<string> subAssetGuids = [];

    /// <summary>Used by deserialization.</summary>
    public BundleReference()
    {
    }

    public BundleReference(string assetGuid)
    {
        assetGUID = assetGuid;
        subAssetGuids = [.. AssetLookup.GetSubAssetGuids(assetGuid)];
    }

    public string GUID => assetGUID;
    public string Path => AssetLookup.GetAssetPath(assetGUID);
    public BundleMapping? BundleMapping => AssetLookup.GetBundleMapping(assetGUID);
    public HashSet<BundleMapping>? BundleMappings => AssetLookup.GetBundleMappings(subAssetGuids);

    /// <summary>Throws if the build doesn't contain the asset.</summary>
    public async Task<T?> LoadMainAsset<T>() where T : EngineObject
    {
        var mapping = BundleMapping ?? throw new InvalidOperationException($"No bundle contains the asset {assetGUID}.");
        return await mapping.LoadAssetByGUID<T>(assetGUID);
    }

    /// <summary>Loads all assets of all bundles that contain this asset or one of its sub-assets.</summary>
    public async Task<List<EngineObject>> LoadAllSubAssets()
    {
        var assets = new List<EngineObject>();
        if (BundleMappings is not { } mappings) return assets;
        var loads = new List<Task<EngineObject[]>>();
        foreach (var mapping in mappings) loads.Add(mapping.LoadAllAssets());
        foreach (var found in await Task.WhenAll(loads)) assets.AddRange(found);
        return assets;
    }
}
