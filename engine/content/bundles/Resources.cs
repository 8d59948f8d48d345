using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>The assets that are always available, by type and path without extension.</summary>
public static class Resources
{
    /// <summary>Name of the resource bundle in the data folder.</summary>
    public const string FileName = "Resources";

    private static readonly Dictionary<string, List<EngineObject>> Provided = new(StringComparer.OrdinalIgnoreCase);
    private static Bundle? bundle;
    private static bool isOpened;

    static Resources() => CleanStart.Register(static () =>
    {
        Provided.Clear();
        bundle = null;
        isOpened = false;
    });

    /// <summary>Returns a resource, or null. Each call returns the same object.</summary>
    public static T? Get<T>(string path) where T : EngineObject
    {
        if (Provided.TryGetValue(path, out var assets))
            foreach (var asset in assets)
                if (asset is T found && found.Exists()) return found;
        return Open()?.GetAt<T>(path);
    }

    public static IReadOnlyList<TextAsset> GetTexts(string folder)
    {
        var found = new List<TextAsset>();
        foreach (var (path, assets) in Provided)
            if (IsInside(path, folder)) found.AddRange(Of<TextAsset>(assets));
        if (Open() is { } packed)
            foreach (var path in packed.AssetNames)
                if (IsInside(path, folder) && packed.Get<TextAsset>(path) is { } text) found.Add(text);
        return found;
    }

    /// <summary>Adds a resource created by code, which takes precedence over the packed ones. The path has no extension.</summary>
    public static void Provide(string path, EngineObject asset)
    {
        if (!Provided.TryGetValue(path, out var assets)) Provided.Add(path, assets = []);
        if (asset.Name.Length == 0) asset.Name = Path.GetFileName(path);
        assets.Add(asset);
    }

    private static IEnumerable<T> Of<T>(List<EngineObject> assets) where T : EngineObject
    {
        foreach (var asset in assets)
            if (asset is T found && found.Exists()) yield return found;
    }

    private static bool IsInside(string path, string folder) =>
        path.Length > folder.Length && path[folder.Length] == '/' && path.StartsWith(folder, StringComparison.OrdinalIgnoreCase);

    /// <summary>Opens the bundle synchronously, because it is small and needed first.</summary>
    private static Bundle? Open()
    {
        if (isOpened) return bundle;
        isOpened = true;
        var file = Path.Combine(PackagedData.Folder, FileName);
        if (!File.Exists(file)) return null;
        try
        {
            return bundle = new Bundle(FileName, BundleFile.Read(file));
        }
        catch (Exception error)
        {
            EngineLog.Error($"The resources in {file} cannot be opened: {error.Message}");
            return null;
        }
    }
}
