using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using System.Text.Json;
using Engine;

namespace QuenbyCore.Assets;

/// <summary>Maps every asset GUID to its path, bundle and types. Read from a compressed text resource on first use.</summary>
public static class AssetLookup
{
    public const bool COMPRESSION = true;
    public const string LOOKUP_PATH = "AssetManager/AssetLookup";

    /// <summary>Maximum decompressed size in bytes. A larger length means that the data is damaged.</summary>
    private const int LongestText = 256 * 1024 * 1024;

    private static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    private static Dictionary<string, Reference>? _internalLookup;
    private static Dictionary<string, List<string>> _typeToGuid = [];

    static AssetLookup() => CleanStart.Register(static () => _internalLookup = null);

    public static Dictionary<string, Reference> InternalLookup
    {
        get
        {
            EnsureLoaded();
            return _internalLookup!;
        }
    }

    /// <summary>GUIDs of the assets by type name; the lookup ignores case.</summary>
    public static Dictionary<string, List<string>> TypeToGuid
    {
        get
        {
            EnsureLoaded();
            return _typeToGuid;
        }
    }

    public static BundleMapping? GetBundleMapping(string guid) =>
        InternalLookup.TryGetValue(guid, out var reference) && reference.BundleMapping is { } name
            ? AssetManager.GetAssetBundle(name) : null;

    /// <summary>Returns the bundles that contain the given assets, without duplicates.</summary>
    public static HashSet<BundleMapping>? GetBundleMappings(IEnumerable<string>? guids) =>
        guids?.Select(GetBundleMapping).OfType<BundleMapping>().ToHashSet();

    public static List<string> GetSubAssetGuids(string guid) =>
        InternalLookup.TryGetValue(guid, out var reference) && reference.GUIDs is { } guids ? guids : [];

    /// <summary>Returns the GUIDs of all assets of a type, by its simple name; ignores case.</summary>
    public static List<string> GetAssetsOfType(string typeName) => TypeToGuid.GetValueOrDefault(typeName) ?? [];

    public static List<string> GetAssetsOfType(Type type) => GetAssetsOfType(type.ToString().Split('.')[^1]);

    /// <summary>Returns the path of an asset, or an empty string if the GUID is unknown.</summary>
    public static string GetAssetPath(string guid) => InternalLookup.TryGetValue(guid, out var reference) ? reference.Path ?? "" : "";

    public static string GetName(string guid) => Path.GetFileNameWithoutExtension(GetAssetPath(guid));

    public static string Serialize(Dictionary<string, Reference> lookup) => JsonSerializer.Serialize(lookup, Indented);
    public static Dictionary<string, Reference> Deserialize(string text) =>
        JsonSerializer.Deserialize<Dictionary<string, Reference>>(text) ?? [];

    /// <summary>Returns the text compressed and encoded as Base64, preceded by its length in bytes.</summary>
    public static string Compress(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        using var packed = new MemoryStream();
        Span<byte> length = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(length, bytes.Length);
        packed.Write(length);
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal, leaveOpen: true)) zip.Write(bytes);
        return Convert.ToBase64String(packed.ToArray());
    }

    public static string Decompress(string text)
    {
        var packed = Convert.FromBase64String(text);
        var length = BinaryPrimitives.ReadInt32LittleEndian(packed);
        if (length is < 0 or > LongestText)
            throw new InvalidDataException($"The asset list is damaged: its length is {length} bytes, the maximum is {LongestText}.");
        var bytes = new byte[length];
        using var zip = new GZipStream(new MemoryStream(packed, sizeof(int), packed.Length - sizeof(int)), CompressionMode.Decompress);
        // A single read may return fewer bytes than requested.
        zip.ReadExactly(bytes);
        return Encoding.UTF8.GetString(bytes);
    }

    private static void EnsureLoaded()
    {
        if (_internalLookup is not null) return;
        var lookup = Resources.Get<TextAsset>(LOOKUP_PATH) is { } resource ? Deserialize(Decompress(resource.Text)) : [];
        _typeToGuid = new Dictionary<string, List<string>>(StringComparer.OrdinalIgnoreCase);
        foreach (var reference in lookup.Values)
        {
            foreach (var type in reference.Types ?? [])
            {
                if (!_typeToGuid.TryGetValue(type, out var guids)) _typeToGuid.Add(type, guids = []);
                guids.Add(reference.GUIDs![0]);
            }
        }

        _internalLookup = lookup;
    }

    /// <summary>The lookup data of one asset.</summary>
    /// <param name="GUIDs">GUID of the asset itself, followed by those of the assets grouped under it.</param>
    public readonly record struct Reference(List<string>? GUIDs, string? Path, string? BundleMapping, List<string>? Types);
}
