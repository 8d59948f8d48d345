using System.Threading.Tasks;

namespace QuenbyCore.Assets;

/// <summary>
/// Makes the game load its bundles from the installation folder, unless another start-up step has already set a source of bundles.
/// </summary>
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
