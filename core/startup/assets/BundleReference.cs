using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Points to an asset inside a bundle; the asset is loaded only when it is asked for.</summary>
[Serializable]
public sealed class BundleReference
{
    [Serialized] private string assetGUID = "";
    [Serialized] private List<string> subAssetGuids = [];

    /// <summary>For the reader of stored fields.</summary>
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

    /// <summary>Fails when the build does not know the asset.</summary>
    public async Task<T?> LoadMainAsset<T>() where T : EngineObject
    {
        var mapping = BundleMapping ?? throw new InvalidOperationException($"No bundle holds the asset {assetGUID}.");
        return await mapping.LoadAssetByGUID<T>(assetGUID);
    }

    /// <summary>Every asset of the bundles that hold the grouped ones.</summary>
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
