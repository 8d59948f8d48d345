using System;
using System.Collections.Generic;
using System.Text.Json;

namespace Engine;

/// <summary>The assets of all open bundles by path, for resolving references between documents.</summary>
internal static class StoredAssets
{
    private static readonly Dictionary<string, StoredAsset> ByPath = new(StringComparer.OrdinalIgnoreCase);

    static StoredAssets() => CleanStart.Register(ByPath.Clear);

    public static void Add(StoredAsset asset)
    {
        if (!ByPath.TryAdd(asset.Path, asset)) EngineLog.Warning(
            $"Two loaded bundles contain an asset {asset.Path}. The one that was loaded first is used.");
    }

    public static void Remove(StoredAsset asset)
    {
        if (ByPath.GetValueOrDefault(asset.Path) == asset) ByPath.Remove(asset.Path);
    }

    /// <summary>Resolves a reference: the path of an asset, optionally with the component type for a template.</summary>
    public static EngineObject? Find(JsonElement json, Type type, out string? problem)
    {
        string? path = null, componentName = null;
        if (json.ValueKind == JsonValueKind.String)
        {
            path = json.GetString();
        }
        else if (json.ValueKind == JsonValueKind.Object)
        {
            if (json.TryGetProperty("shader", out var shader))
            {
                problem = null;
                // Shader.Find already logs an error for an unknown shader.
                return Shader.Find(shader.ToString());
            }

            if (json.TryGetProperty("asset", out var asset)) path = asset.ToString();
            if (json.TryGetProperty("component", out var component)) componentName = component.ToString();
        }

        problem = null;
        if (path is null)
        {
            problem = $"expected a reference, found {json}";
            return null;
        }

        if (!ByPath.TryGetValue(path, out var stored))
        {
            problem = $"it refers to {path}, which isn't in a loaded bundle";
            return null;
        }

        // If the asset can't be created, the error has already been logged.
        if (stored.Get() is not { } found) return null;
        var wanted = componentName is null ? found : TypeLookup.Find(componentName) is { } componentType
            ? (found as SceneObject)?.Get(componentType) : null;
        if (wanted is null) problem = $"it refers to the component {componentName} of {path}, which doesn't exist";
        else if (!type.IsInstanceOfType(wanted)) problem = $"it refers to {path}, which isn't a {type.Name}";
        return problem is null ? wanted : null;
    }
}
