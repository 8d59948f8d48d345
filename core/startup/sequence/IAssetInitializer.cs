using System.Threading.Tasks;

namespace QuenbyCore.Assets;

/// <summary>A step of the start-up. The next one waits until its task is complete.</summary>
public interface IAssetInitializer
{
    Task<AssetInitializationResult> Initialize(AssetManagerData data);
}
