using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>A source of bundles.</summary>
public interface IAssetHandler
{
    /// <summary>Returns null if the bundle can't be opened; the implementation logs the reason.</summary>
    Task<Bundle?> LoadAssetBundle(BundleMapping mapping);

    /// <summary>Loads several bundles in parallel. The results are in the order of the mappings.</summary>
    Task<Bundle?[]> LoadAssetBundles(IEnumerable<BundleMapping> mappings);
}
