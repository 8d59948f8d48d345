using System.IO;
using System.IO.Compression;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Packs one save for each room, made when the hero first arrives there. The game loads these saves for players whose own save has lost its
/// inventory. A test that plays the whole game creates them.
/// </summary>
internal static class SavesOfTheGame
{
    private const string Folder = "saves/";

    public static void Add(Workshop workshop)
    {
        var assembly = typeof(SavesOfTheGame).Assembly;
        foreach (var name in assembly.GetManifestResourceNames())
        {
            if (!name.StartsWith(Folder, System.StringComparison.Ordinal)) continue;
            using var packed = new GZipStream(assembly.GetManifestResourceStream(name)!, CompressionMode.Decompress);
            var save = new MemoryStream();
            packed.CopyTo(save);
            workshop.Resources.Add($"SaveGames/Version3/{name[Folder.Length..]}", new TextAsset(save.ToArray()));
        }
    }
}
