using System.Threading.Tasks;
using QuenbyCore.Assets;

namespace Platforms.Xbox;

/// <summary>Stands where that console's services would be prepared.</summary>
public sealed class XboxManager : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));
}
