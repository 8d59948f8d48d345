using System;
using System.IO;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Tests;

/// <summary>A game with resources and bundles of the test's own.</summary>
internal sealed class BuiltContent : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vimbrel-content-").FullName;
    private readonly AssetManagerData data = new();

    public SteppedGame Game { get; } = new();
    public ContentBuilder Builder { get; } = new();

    /// <summary>By this the game finds a bundle.</summary>
    public BundleMapping Map(string name)
    {
        var mapping = new BundleMapping { fullName = name };
        mapping.inclusiveDependencies.Add(mapping);
        data.allBundles.Add(mapping);
        return mapping;
    }

    /// <summary>Writes everything and starts the game from it.</summary>
    public void Launch()
    {
        var steps = new AssetInitializerLoadOrder { Initializers = { new SerializedAssetInitializer(typeof(PackagedDataHandlerSupplier), true) } };
        Builder.Resources.Add(AssetManagerData.DATA_RESOURCE_PATH, data);
        Builder.Resources.Add(AssetInitializerLoadOrder.RESOURCES_PATH, new TextAsset(QuenbyJsonUtility.ToJson(steps)));
        Builder.Write(folder);
        PackagedData.Initialize(folder);
        AssetManager.OnApplicationLaunch();
        Game.StepFrames(3);
    }

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
