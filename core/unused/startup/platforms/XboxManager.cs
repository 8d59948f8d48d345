using System.Threading.Tasks;
using QuenbyCore.Assets;

namespace Platforms.Xbox;

/// <summary>Placeholder for the initialization of this console's services.</summary>
public sealed class XboxManager : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));
}
