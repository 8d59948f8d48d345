/*
 * Collects bundles, resources and start-up steps, then writes them to disk and starts the asset
 * system from there. Map, Run and Builder must be used before Launch, which saves their state at
 * that moment.
 */
using System;
using System.IO;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;

namespace Vimbrel.Tests.Kit;

/// <summary>A game whose content is built into a temporary folder and can then be launched.</summary>
public sealed class BuiltGame : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vimbrel-content-").FullName;
    private readonly AssetInitializerLoadOrder steps = new();

    public SteppedGame Game { get; } = new();
    public ContentBuilder Builder { get; } = new();
    public AssetManagerData Data { get; } = new();

    /// <summary>Registers a bundle and the bundles on which it depends.</summary>
    public BundleMapping Map(string name, params BundleMapping[] needs)
    {
        var mapping = new BundleMapping { fullName = name };
        // A bundle comes first in its own dependency list. Only the given bundles follow, so
        // indirect dependencies must be passed too.
        mapping.inclusiveDependencies.AddRange([mapping, .. needs]);
        Data.allBundles.Add(mapping);
        return mapping;
    }

    public void Run<TStep>(bool enabled = true) => steps.Initializers.Add(new SerializedAssetInitializer(typeof(TStep), enabled));
    public void Run(string typeName) => steps.Initializers.Add(new SerializedAssetInitializer(typeName, true));

    public void Launch()
    {
        // Both resources must be added before Write, and the packaged data must be initialized
        // before the asset manager looks for them.
        Builder.Resources.Add(AssetManagerData.DATA_RESOURCE_PATH, Data);
        Builder.Resources.Add(AssetInitializerLoadOrder.RESOURCES_PATH, new TextAsset(QuenbyJsonUtility.ToJson(steps)));
        Builder.Write(folder);
        PackagedData.Initialize(folder);
        AssetManager.OnApplicationLaunch();
    }

    public void Dispose()
    {
        // The game ends first, as it may still be using files in the folder.
        Game.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
