using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Threading.Tasks;

namespace Engine;

/// <summary>What a worker makes of a bundle's file: assets and scenes in the file's order. The file is a ZIP archive,
/// so any tool can look inside.</summary>
internal sealed class BundleFile
{
    /// <summary>No packed byte becomes more than so many.</summary>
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

    /// <summary>Raises an error when the file is no whole bundle; a damaged entry is reported and left out.</summary>
    public static BundleFile Read(string file, uint checksum = 0)
    {
        var bytes = File.ReadAllBytes(file);
        if (checksum != 0 && Crc32.Compute(bytes) != checksum)
            throw new InvalidDataException("its checksum differs from the one that is asked for");

        var scenes = new Dictionary<string, StoredScene>(StringComparer.Ordinal);
        var contents = new List<(string Path, byte[] Bytes)>();
        using (var archive = new ZipArchive(new MemoryStream(bytes), ZipArchiveMode.Read))
        {
            foreach (var entry in archive.Entries)
            {
                // A damaged length would ask for more memory than there is.
                if (entry.Length > entry.CompressedLength * MostCompression)
                    throw new InvalidDataException($"the length of {entry.FullName} is damaged");
                var content = new byte[entry.Length];
                using (var stream = entry.Open()) stream.ReadExactly(content);
                if (entry.FullName.EndsWith(ContentFiles.Scene, StringComparison.Ordinal))
                    scenes[Path.GetFileNameWithoutExtension(entry.FullName)] = new StoredScene(entry.FullName, content);
                else contents.Add((entry.FullName, content));
            }
        }

        var assets = new StoredAsset?[contents.Count];
        // Half of the processors stay with the running game.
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
            // Each decoder fails in its own way, and the other files of the bundle are whole.
            EngineLog.Error($"{path} cannot be read: {error.Message.TrimEnd('.')}.");
            return null;
        }
    }
}
