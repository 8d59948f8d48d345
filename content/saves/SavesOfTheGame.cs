using System.IO;
using System.IO.Compression;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// One save for the arrival in each room, for players whose own has lost its bag. Tests that play the whole game write them.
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
