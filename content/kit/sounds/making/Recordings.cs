using System;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Music that an earlier build has recorded. Playing it takes as long as making all other content, so the band comes back
/// only when somebody has changed a note or an instrument.
/// </summary>
public static class Recordings
{
    private static string? shelf;
    private static string take = "";

    static Recordings() => CleanStart.Register(static () => (shelf, take) = (null, ""));

    /// <summary>Keeps them beside the program. Where its code is not at hand, everything is played.</summary>
    public static void Open([CallerFilePath] string caller = "")
    {
        var code = Path.Combine(Path.GetDirectoryName(caller) ?? "", "kit", "sounds");
        if (!Directory.Exists(code)) return;
        shelf = Path.Combine(AppContext.BaseDirectory, "Recordings");
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in Directory.GetFiles(code, "*.cs", SearchOption.AllDirectories).Order(StringComparer.Ordinal)) hash.AppendData(File.ReadAllBytes(file));
        // A new form of sound files needs new recordings, too.
        hash.AppendData(new AudioClip("Probe", [0f, 0.5f], 1, Tape.Rate).Encode());
        take = Convert.ToHexString(hash.GetHashAndReset());
    }

    internal static Music Recall(string name, Func<Music> play)
    {
        if (shelf is null) return play();
        var folder = Path.Combine(shelf, name);
        var label = Path.Combine(folder, "take");
        if (!File.Exists(label) || File.ReadAllText(label) != take) Keep(play(), folder, label);
        return new Music(
            [.. Enum.GetNames<Stem>().Select(stem => AudioClip.Decode(name + stem, File.ReadAllBytes(Path.Combine(folder, $"{stem}.sound")), ".sound"))],
            new TextAsset(File.ReadAllText(Path.Combine(folder, "beats"))) { Name = $"{name}{Stem.Drums}" });
    }

    /// <summary>The label comes last: a recording that was broken off has none.</summary>
    private static void Keep(Music music, string folder, string label)
    {
        Directory.CreateDirectory(folder);
        File.Delete(label);
        foreach (var stem in Enum.GetValues<Stem>()) File.WriteAllBytes(Path.Combine(folder, $"{stem}.sound"), music.Stems[(int)stem].Encode());
        File.WriteAllText(Path.Combine(folder, "beats"), music.Beats.Text);
        File.WriteAllText(label, take);
    }
}
