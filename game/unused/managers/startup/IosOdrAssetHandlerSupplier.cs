using System.Threading.Tasks;
using QuenbyCore.Assets;

/// <summary>Would fetch bundles from the shop of a phone when they are needed. Here all of them are installed.</summary>
public sealed class IosOdrAssetHandlerSupplier : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));
}
