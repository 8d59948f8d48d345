using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Assets;

/// <summary>Loads sprite atlases from their bundles when a sprite first needs them.</summary>
public sealed class SpriteAtlasManager : Component
{
    public BundleMapping[] bundleMappings = [];

    /// <summary>Names of the sprite atlases. Each atlas is in the bundle with the same index in <see cref="bundleMappings"/>.</summary>
    public string[] atlasNames = [];

    private Dictionary<string, BundleMapping>? lookup;

    /// <summary>
    /// Loads a sprite atlas and passes it to the callback. If no bundle contains the atlas, the callback is never called.
    /// </summary>
    public async void RequestAtlas(string tag, Action<SpriteAtlas> callback)
    {
        if (!Lookup.TryGetValue(tag, out var bundle)) return;
        if (await bundle.LoadAssetByPath<SpriteAtlas>(tag) is { } atlas) callback(atlas);
        else this.Error("The bundle {1} doesn't contain the atlas {0}.", tag, bundle);
    }

    protected override void OnCreated() => SpriteAtlas.Requested += RequestAtlas;
    protected override void OnDestroyed() => SpriteAtlas.Requested -= RequestAtlas;

    private Dictionary<string, BundleMapping> Lookup
    {
        get
        {
            if (lookup is not null) return lookup;
            lookup = [];
            for (var i = 0; i < bundleMappings.Length; i++) lookup[atlasNames[i]] = bundleMappings[i];
            return lookup;
        }
    }
}
