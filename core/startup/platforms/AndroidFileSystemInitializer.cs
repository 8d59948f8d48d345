using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;

namespace QuenbyCore.Platforms.Android;

/// <summary>Opens the folder that is shipped with the game. Bundles need it, so it stands first in the start-up list.</summary>
[DefaultNiceness(10)]
public sealed class AndroidFileSystemInitializer : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        PackagedData.Initialize();
        return Task.FromResult(new AssetInitializationResult(this, null, AssetResultCode.Success));
    }
}
