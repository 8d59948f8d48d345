using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Where bundles come from.</summary>
public interface IAssetHandler
{
    /// <summary>Nothing when the bundle cannot be opened; the source says why in the log.</summary>
    Task<Bundle?> LoadAssetBundle(BundleMapping mapping);

    /// <summary>All at once; the answers stand in the order of the question.</summary>
    Task<Bundle?[]> LoadAssetBundles(IEnumerable<BundleMapping> mappings);
}
