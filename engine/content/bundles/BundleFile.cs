using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// The content of a bundle as read by a worker thread, in the order of the file. Bundles are ZIP archives, so that they can be inspected
/// with any tool.
/// </summary>
internal sealed class BundleFile
{
    /// <summary>Maximum compression ratio of the ZIP format.</summary>
    private const long MostCompression = 1032;

    private BundleFile(StoredAsset?[] assets, Dictionary<string, StoredScene> scenes)
    {
        Assets = Array.FindAll(assets, static asset => asset is not null)!;
        Scenes = scenes;
        foreach (var scene in scenes.Values)
            scene.OwnAssets = Array.FindAll(Assets, asset => asset.Path.StartsWith($"{scene.File}#", StringComparison.OrdinalIgnoreCase));
    }

    public StoredAsset[] Assets { get; }
    public Dictionary<string, StoredScene> Scenes { get; }

    /// <summary>Reads a bundle. Throws if the file as a whole is invalid; a damaged entry is reported and skipped.</summary>
    public static BundleFile Read(string file, uint checksum = 0)
    {
        var bytes = File.ReadAllBytes(file);
        if (checksum != 0 && Crc32.Compute(bytes) != checksum)
            throw new InvalidDataException($"its checksum isn't the expected {checksum:x8}");

        var scenes = new Dictionary<string, StoredScene>(StringComparer.Ordinal);
        var contents = new List<(string Path, byte[] Bytes)>();
        using (var archive = new ZipArchive(new MemoryStream(bytes), ZipArchiveMode.Read))
        {
            foreach (var entry in archive.Entries)
            {
                // A damaged length could otherwise cause an allocation that exceeds the available memory.
                if (entry.Length > entry.CompressedLength * MostCompression)
                    throw new InvalidDataException($"its entry {entry.FullName} has an impossible length of {entry.Length} bytes");
                var content = new byte[entry.Length];
                using (var stream = entry.Open()) stream.ReadExactly(content);
                if (entry.FullName.EndsWith(ContentFiles.Scene, StringComparison.Ordinal))
                    scenes[Path.GetFileNameWithoutExtension(entry.FullName)] = new StoredScene(entry.FullName, content);
                else contents.Add((entry.FullName, content));
            }
        }

        var assets = new StoredAsset?[contents.Count];
        // Half of the processor cores stay available to the running game.
        Parallel.For(0, assets.Length, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) },
            i => assets[i] = Read(contents[i].Path, contents[i].Bytes));
        return new BundleFile(assets, scenes);
    }

    private static StoredAsset? Read(string path, byte[] bytes)
    {
        try
        {
            return Path.GetExtension(path) switch
            {
                ContentFiles.Template => StoredTemplate.Parse(path, bytes),
                ContentFiles.Data => StoredData.Parse(path, bytes),
                _ => new StoredFile(path, ContentFiles.Decode(path, bytes)),
            };
        }
        catch (Exception error)
        {
            // Catches everything, because each decoder throws different exceptions and the bundle's other files are still usable.
            EngineLog.Error($"{path} can't be read: {error.Message.TrimEnd('.')}.");
            return null;
        }
    }
}
