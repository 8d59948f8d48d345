using System.Threading.Tasks;
using QuenbyCore.Assets;

namespace SteelSeries;

/// <summary>Placeholder that would connect the game to keyboards with controllable lights.</summary>
[DefaultNiceness(1000)]
public sealed class GSClientInitializer : IAssetInitializer
{
    public const string GS_CLIENT_RESOURCES_PATH = "Misc/GSManager";

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));
}
