using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>A loaded file of assets and scenes, opened by <see cref="PackagedData"/>.</summary>
public sealed class Bundle : EngineObject, ISceneSource
{
    private readonly BundleFile file;
    private readonly string[] assetNames;

    // The assets by name: with or without path, and with or without extension.
    private readonly Dictionary<string, List<StoredAsset>> byName = new(StringComparer.OrdinalIgnoreCase);

    internal Bundle(string name, BundleFile file)
    {
        Name = name;
        this.file = file;
        assetNames = Array.ConvertAll(Array.FindAll(file.Assets, static asset => !asset.IsInner), static asset => asset.Path);
        foreach (var asset in file.Assets)
        {
            StoredAssets.Add(asset);
            if (asset.IsInner) continue;
            var withoutExtension = asset.Path[..^Path.GetExtension(asset.Path).Length];
            foreach (var alias in new HashSet<string>
            {
                asset.Path, withoutExtension, Path.GetFileName(asset.Path), Path.GetFileName(withoutExtension)
            })
            {
                if (!byName.TryGetValue(alias, out var assets)) byName.Add(alias, assets = []);
                assets.Add(asset);
            }
        }

        Scenes.AddSource(this);
    }

    /// <summary>The full lower-case paths of all assets, in a fixed order.</summary>
    public IReadOnlyList<string> AssetNames => assetNames;

    /// <summary>
    /// Returns an asset by its type and its full path or file name, or null. The extension is optional, and case is ignored.
    /// </summary>
    public T? Get<T>(string name) where T : EngineObject => Find<T>(name, wholePath: false);

    /// <summary>Returns an asset by its full path without extension, or null. The file name alone isn't sufficient.</summary>
    internal T? GetAt<T>(string path) where T : EngineObject => Find<T>(path, wholePath: true);

    /// <summary>Returns all assets of a type, in the order of <see cref="AssetNames"/>.</summary>
    public T[] GetAll<T>() where T : EngineObject
    {
        var found = new List<T>();
        if (IsDestroyed) return [];
        foreach (var asset in file.Assets)
            if (!asset.IsInner && typeof(T).IsAssignableFrom(asset.Type) && asset.Get() is T each) found.Add(each);
        return [.. found];
    }

    /// <summary>Closes the bundle and, if requested, destroys its objects.</summary>
    public void Unload(bool withLoadedObjects)
    {
        if (IsDestroyed) return;
        base.Destroy();
        Scenes.RemoveSource(this);
        PackagedData.Forget(this);
        foreach (var asset in file.Assets)
        {
            StoredAssets.Remove(asset);
            if (withLoadedObjects) asset.Destroy();
        }
    }

    public override void Destroy() => Unload(withLoadedObjects: true);

    private T? Find<T>(string name, bool wholePath) where T : EngineObject
    {
        if (IsDestroyed || !byName.TryGetValue(name, out var assets)) return null;
        foreach (var asset in assets)
        {
            if (wholePath && !asset.Path.StartsWith(name, StringComparison.OrdinalIgnoreCase)) continue;
            if (typeof(T).IsAssignableFrom(asset.Type) && asset.Get() is T found) return found;
        }

        return null;
    }

    ISceneContent? ISceneSource.FindScene(string name) => file.Scenes.GetValueOrDefault(name);
}
