using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using Engine;
using QuenbyCore.Persistence;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Creates the built-in saves, one for the first arrival in each room. They replace old saves that have lost the inventory. A complete
/// playthrough writes them if VIMBREL_KEEP_SAVES is 1.
/// </summary>
internal sealed class KeptSaves
{
    private readonly Dictionary<string, byte[]> kept = [];

    /// <summary>Records a save of the current room. The hero must have arrived and stand still.</summary>
    public void Keep()
    {
        if (SaveVersion3Utility.NameOf(SceneManager.Scene) is not { } name || kept.ContainsKey(Path.GetFileName(name))) return;
        SaveManager.Instance.Save(force: true, static () => SaveManager.Instance.ForceFlushToDisk());
        for (var frame = 0; frame < 60; frame++) ((SteppedHost)GameLoop.Host).Step(1.0 / 60.0);
        var store = SaveManager.Instance.SaveData!;
        var header = store.GetHeaderAsync(store.AutoSaveIdentifier).Result!;
        var data = store.LoadAsync(store.AutoSaveIdentifier).Result!;
        var file = new MemoryStream();
        if (!NamedStreamSaveData.Save(header, data, new GZipStream(file, CompressionLevel.SmallestSize)))
            throw new IOException($"The save of {name} could not be packed.");
        kept.Add(Path.GetFileName(name), file.ToArray());
    }

    /// <summary>Writes the recorded saves to the repository. Must only be called after a successful playthrough.</summary>
    public void Write()
    {
        if (Environment.GetEnvironmentVariable("VIMBREL_KEEP_SAVES") != "1") return;
        foreach (var (name, file) in kept) File.WriteAllBytes(Path.Combine(Folder(), name + ".gz"), file);
    }

    private static string Folder([CallerFilePath] string path = "") => Path.Combine(Path.GetDirectoryName(path)!, "../../../content/saves");
}
