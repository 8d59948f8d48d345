/*
 * Finds the MainManager asset and initializes it, reporting Ignore when the settings disable
 * managers, Failure when no asset is found and Success otherwise.
 */
using System.IO;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.ProjectSettings;

namespace QuenbyCore.Managers;

/// <summary>Start-up step that starts the core's managers if the project settings enable them.</summary>
public sealed class ManagerInitializer : IAssetInitializer
{
    public async Task<AssetInitializationResult> Initialize(AssetManagerData data)
    {
        if (!ManagerSettings.UseQuenbyManagers) return new AssetInitializationResult(this, AssetResultCode.Ignore);
        MainManager? manager = null;
        foreach (var mapping in AssetManager.Data.allBundles)
            if (mapping.fullName == MainManager.MANAGER_BUNDLE_NAME) manager = await mapping.LoadAsset<MainManager>(nameof(MainManager));
        // Runs only if no bundle delivered the asset. ChangeExtension with null strips ".asset",
        // so the resource is looked up as "MainManager/MainManager".
        manager ??= Resources.Get<MainManager>(Path.ChangeExtension(MainManager.MAIN_MANAGER_RELATIVE_PATH, null));
        manager?.Initialize();
        return new AssetInitializationResult(this, manager is null ? AssetResultCode.Failure : AssetResultCode.Success);
    }
}
