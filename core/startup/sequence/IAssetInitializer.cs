using System.Threading.Tasks;

namespace QuenbyCore.Assets;

/// <summary>A start-up step. The next step starts when its task has completed.</summary>
public interface IAssetInitializer
{
    Task<AssetInitializationResult> Initialize(AssetManagerData data);
}
