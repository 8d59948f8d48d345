using System.Threading.Tasks;
using QuenbyCore.Assets;

/// <summary>The start-up step for phones and tablets.</summary>
[DefaultNiceness(100, Enabled = true)]
public sealed class MobileInitializer : IAssetInitializer
{
    public Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        MobileManager.InitializeMobile();
        return Task.FromResult(new AssetInitializationResult(this, AssetResultCode.Success));
    }
}
