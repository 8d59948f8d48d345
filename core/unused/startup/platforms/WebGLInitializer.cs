using System.Threading.Tasks;
using QuenbyCore.Assets;

namespace QuenbyCore.Platforms.WebGL;

/// <summary>Start-up step for browsers, which need no preparation.</summary>
[DefaultNiceness(10)]
public sealed class WebGLInitializer : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Ignore));
}
