using System.Collections.Generic;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Opens bundles from the game's installation folder, each file once.</summary>
public class PackagedDataAssetHandler(AssetManagerData data) : IAssetHandler
{
    private readonly Dictionary<BundleMapping, Task<Bundle?>> loadingOperations = [];

    public virtual Task<Bundle?[]> LoadAssetBundles(IEnumerable<BundleMapping> mappings) =>
        Task.WhenAll(mappings.Select(LoadAssetBundle).ToArray());

    public virtual Task<Bundle?> LoadAssetBundle(BundleMapping mapping)
    {
        if (loadingOperations.TryGetValue(mapping, out var pending)) return pending;
        if (data.AssetBundles.TryGetValue(mapping, out var known)) return Task.FromResult(known);
        var load = Open(mapping);
        if (!load.IsCompleted) loadingOperations.Add(mapping, load);
        return load;
    }

    public static bool FileExists(string path) => PackagedData.FileExists(path);

    /// <summary>Opens a bundle file. A checksum of 0 disables the check.</summary>
    public static Task<Bundle?> LoadFromFileAsync(string path, uint crc) => PackagedData.OpenBundle(path, crc);

    private async Task<Bundle?> Open(BundleMapping mapping)
    {
        try
        {
            var bundle = await LoadFromFileAsync(mapping.Path, 0);
            // The bundle is recorded before its pending load operation is removed, so that a request in between doesn't open the file
            // again.
            data.Record(mapping, bundle);
            return bundle;
        }
        finally
        {
            loadingOperations.Remove(mapping);
        }
    }
}
