using System.Linq;
using System.Reflection;
using System.Threading.Tasks;
using QuenbyCore.Assets;
using QuenbyCore.Reflection;

namespace Managers;

/// <summary>Loads the bundles that stay open, then calls all methods marked with <see cref="InitializeAssetsAttribute"/>.</summary>
[DefaultNiceness(100, Enabled = true)]
public sealed class VimbrelManagerInitializer : IAssetInitializer
{
    public async Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        if (!AssetManager.AssetBundleSimulationMode) await AssetManager.LoadBundleMappings(data.NeverUnloaded.AsEnumerable());
        const BindingFlags anyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var prepare in typeof(VimbrelManagerInitializer).Assembly.GetMethodsWithAttribute<InitializeAssetsAttribute>(anyStatic)
            .ToList())
        {
            var preparing = prepare.Invoke(null, null);
            if (preparing is ValueTask value) await value;
            else if (preparing is Task task) await task;
        }

        return new AssetInitializationResult(this, AssetResultCode.Success);
    }
}
