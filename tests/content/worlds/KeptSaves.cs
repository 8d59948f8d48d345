using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using Engine;
using QuenbyCore.Persistence;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Old saves that lost their bag are replaced by some that come with the game. Whoever plays all of it in one go writes them:
/// with VIMBREL_KEEP_SAVES=content/saves each room's first arrival is kept there.
/// </summary>
internal static class KeptSaves
{
    private static readonly HashSet<string> Kept = [];

    /// <summary>The hero has arrived and stands.</summary>
    public static void Keep()
    {
        if (Environment.GetEnvironmentVariable("VIMBREL_KEEP_SAVES") is not { Length: > 0 } folder) return;
        if (SaveVersion3Utility.NameOf(SceneManager.Scene) is not { } name || !Kept.Add(name)) return;
        SaveManager.Instance.Save(force: true, static () => SaveManager.Instance.ForceFlushToDisk());
        for (var frame = 0; frame < 60; frame++) ((SteppedHost)GameLoop.Host).Step(1.0 / 60.0);
        var store = SaveManager.Instance.SaveData!;
        var header = store.GetHeaderAsync(store.AutoSaveIdentifier).Result!;
        var data = store.LoadAsync(store.AutoSaveIdentifier).Result!;
        var path = Path.Combine(folder, Path.GetFileName(name) + ".gz");
        if (!NamedStreamSaveData.Save(header, data, new GZipStream(File.Create(path), CompressionLevel.SmallestSize)))
            throw new IOException($"{path} could not be written.");
    }
}
