using System.Threading.Tasks;
using QuenbyCore.Assets;

namespace SteelSeries;

/// <summary>Lights up keyboards that can show what happens in the game. This build has nothing for them.</summary>
public sealed class GSClientInitializer : IAssetInitializer
{
    public const string GS_CLIENT_RESOURCES_PATH = "Misc/GSManager";

    public Task<AssetInitializationResult> Initialize(AssetManagerData data) =>
        Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Ignore));
}
