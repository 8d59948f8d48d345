using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using Engine;
using QuenbyCore.Persistence;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Old saves that lost their bag are replaced by some that come with the game: one for the first arrival in each room. Whoever plays all
/// of it in one go writes them anew, if VIMBREL_KEEP_SAVES is 1.
/// </summary>
internal sealed class KeptSaves
{
    private readonly Dictionary<string, byte[]> kept = [];

    /// <summary>The hero has arrived and stands.</summary>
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

    /// <summary>Only once the whole play has ended well.</summary>
    public void Write()
    {
        if (Environment.GetEnvironmentVariable("VIMBREL_KEEP_SAVES") != "1") return;
        foreach (var (name, file) in kept) File.WriteAllBytes(Path.Combine(Folder(), name + ".gz"), file);
    }

    private static string Folder([CallerFilePath] string path = "") => Path.Combine(Path.GetDirectoryName(path)!, "../../../content/saves");
}
