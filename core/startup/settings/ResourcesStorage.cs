/*
 * Serves settings from text resources, one directory per instance. A static dictionary holds the
 * instances by directory, so GetStorage returns the same object with its cache until CleanStart
 * clears the dictionary. Reads go through TryGetStringInternal, which fills the cache, and setting
 * a value logs an error and returns false.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Read-only settings that are part of the game, with one text resource per key.</summary>
public sealed class ResourcesStorage : Storage
{
    private static readonly Dictionary<string, ResourcesStorage> ResourcesStorages = [];

    private readonly string relativeDirectory;

    /// <summary>The values read so far; null if the resource doesn't exist.</summary>
    private readonly Dictionary<string, string?> cachedValues = [];

    static ResourcesStorage() => CleanStart.Register(ResourcesStorages.Clear);

    public ResourcesStorage(string relativeDirectory)
    {
        this.relativeDirectory = relativeDirectory;
        Initialize();
    }

    /// <summary>
    /// A new instance needs no adding here, because its constructor registers it through
    /// Initialize.
    /// </summary>
    public static ResourcesStorage GetStorage(string relativeDirectory) =>
        ResourcesStorages.TryGetValue(relativeDirectory, out var storage) ? storage : new ResourcesStorage(relativeDirectory);

    public override bool Initialize()
    {
        // The indexer replaces an earlier instance for the same directory, where Add would throw.
        ResourcesStorages[relativeDirectory] = this;
        return true;
    }

    protected override bool SetStringInternal(string key, string value)
    {
        EngineLog.Error(
            $"Tried to write to file {relativeDirectory}/{key}.txt at runtime. Writing to Resources is only supported in the editor!");
        return false;
    }

    protected override bool SaveInternal() => true;
    protected override bool DeleteAllInternal() => throw new NotImplementedException();
    protected override bool TryDeleteKeyInternal(string key) => false;
    protected override bool HasKeyInternal(string key) => TryGetStringInternal(key, out _);

    protected override bool TryGetStringInternal(string key, out string? value)
    {
        // A missing resource is cached as null, so it is also looked up only once. Key "A" in
        // directory "Storage" loads "Storage/A", without a file extension.
        if (!cachedValues.TryGetValue(key, out value))
            cachedValues.Add(key, value = Resources.Get<TextAsset>($"{relativeDirectory}/{key}")?.Text);
        return value is not null;
    }
}
