using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

namespace QuenbyCore.Platforms.Android;

/// <summary>Opens the game's installation folder. Must come before all steps that open a bundle.</summary>
[DefaultNiceness(10)]
public sealed class AndroidFileSystemInitializer : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        PackagedData.Initialize();
        return Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Success));
    }
}
