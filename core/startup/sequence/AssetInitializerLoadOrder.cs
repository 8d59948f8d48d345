using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Assets;

/// <summary>The ordered list of start-up steps.</summary>
[Serializable]
public sealed class AssetInitializerLoadOrder
{
    public const string RESOURCES_PATH = "AssetManager/AssetInitializerLoadOrder";

    [Serialized] private List<SerializedAssetInitializer>? initializers;

    public AssetInitializerLoadOrder()
    {
    }

    public AssetInitializerLoadOrder(AssetInitializerLoadOrder? other) => initializers = other is null ? null : [.. other.Initializers];

    public List<SerializedAssetInitializer> Initializers => initializers ??= [];
    public IEnumerable<Type?> CurrentInitializers => Initializers.Select(static entry => entry.Type);

    public static AssetInitializerLoadOrder FromResources() => QuenbyJsonUtility.FromJson<AssetInitializerLoadOrder>(
        (Resources.Get<TextAsset>(RESOURCES_PATH)
            ?? throw new InvalidOperationException($"The resource {RESOURCES_PATH} is missing.")).Text);
}
