using System;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Access to the bundle's assets by GUID.</summary>
public sealed partial class BundleMapping
{
    /// <summary>Returns null if the build doesn't contain the asset.</summary>
    public Task<T?> LoadAssetByGUID<T>(string guid) where T : EngineObject =>
        AssetLookup.GetAssetPath(guid) is { Length: > 0 } path ? LoadAssetByPath<T>(path) : Task.FromResult<T?>(null);

    /// <summary>Returns whether the loaded bundle contains the asset.</summary>
    public bool Contains(string guid) => HoldsPath(AssetLookup.GetAssetPath(guid));

    public bool Contains(BundleReference reference) => HoldsPath(reference.Path);

    private bool HoldsPath(string path) =>
        Array.IndexOf(AssetNames ?? throw new InvalidOperationException($"The bundle {fullName} hasn't been loaded."), path) >= 0;
}
