using System.Threading.Tasks;

namespace QuenbyCore.Assets;

/// <summary>Installs the installation folder as the source of bundles, unless another start-up step has installed a source.</summary>
[DefaultNiceness(1, Enabled = true)]
public sealed class PackagedDataHandlerSupplier : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        if (data.AssetHandler is not null) return Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));
        data.AssetHandler = new PackagedDataAssetHandler(data);
        return Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Success));
    }
}
