using System.Threading.Tasks;
using QuenbyCore.Assets;

/// <summary>Placeholder that would download bundles from a phone's app store on demand. In this build, all bundles are installed.</summary>
[DefaultNiceness(1)]
public sealed class IosOdrAssetHandlerSupplier : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));
}
