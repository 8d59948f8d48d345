using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Music and effects that an earlier build or test has recorded. Playing them takes as long as making all other content, so the band
/// comes back only when somebody has changed a note or an instrument, and for an effect only when its own line has changed.
/// </summary>
internal static class Recordings
{
    private const string Extension = ".sound";

    private static readonly Lazy<(string Shelf, byte[] Band)?> Studio = new(static () => Find());

    /// <summary>Stands for the notes of those effects that are written in code.</summary>
    public static string EffectsInCode { get; } = Directory.Exists(FolderOf("effects")) ? Convert.ToHexStringLower(HashOf("effects")) : "";

    /// <param name="score">The notes: others make another recording.</param>
    public static AudioClip[] Recall(string name, string score, Func<AudioClip[]> play)
    {
        // Where the code is not at hand, everything is played.
        if (Studio.Value is not var (shelf, band)) return play();
        var take = Convert.ToHexStringLower(SHA256.HashData([.. band, .. Encoding.UTF8.GetBytes(score)]))[..16];
        var folder = Path.Combine(shelf, $"{name}-{take}");
        if (!Directory.Exists(folder)) Keep(play(), folder, Directory.Exists(shelf) ? Directory.GetDirectories(shelf, $"{name}-*") : []);
        return [.. Directory.GetFiles(folder).Order(StringComparer.Ordinal)
            .Select(static file => AudioClip.Decode(Path.GetFileNameWithoutExtension(file).Split(' ', 2)[1], File.ReadAllBytes(file),
                Extension))];
    }

    /// <summary>Plays several at the same time. Whoever waits for them plays, too: all others may be busy with the music.</summary>
    public static TSound[] PlayAll<TNotes, TSound>(IEnumerable<TNotes> all, Func<TNotes, TSound> play)
    {
        var notes = all.ToArray();
        var played = new TSound[notes.Length];
        Parallel.For(0, notes.Length, i => played[i] = play(notes[i]));
        return played;
    }

    /// <summary>The folder appears as a whole: so a recording that was broken off is none, and two who record
    /// at the same time do no harm.</summary>
    private static void Keep(AudioClip[] clips, string folder, string[] old)
    {
        var unfinished = $"{folder}.{Guid.NewGuid():N}";
        Directory.CreateDirectory(unfinished);
        for (var i = 0; i < clips.Length; i++)
            File.WriteAllBytes(Path.Combine(unfinished, $"{i:00} {clips[i].Name}{Extension}"), clips[i].Encode());
        try
        {
            Directory.Move(unfinished, folder);
            foreach (var other in old) Directory.Delete(other, recursive: true);
        }
        catch (IOException) when (Directory.Exists(folder))
        {
            Directory.Delete(unfinished, recursive: true);
        }
    }

    private static (string Shelf, byte[] Band)? Find()
    {
        if (!Directory.Exists(FolderOf(""))) return null;
        // A new form of sound files needs new recordings, too.
        var form = new AudioClip("Probe", [0f, 0.5f], 1, Tape.Rate).Encode();
        return (Path.GetFullPath(FolderOf("../../obj/Recordings")), [.. HashOf("instruments", "making", "music", "packing"),
            .. SHA256.HashData(form)]);
    }

    /// <summary>A folder beside this one.</summary>
    private static string FolderOf(string name, [CallerFilePath] string caller = "") =>
        Path.Combine(Path.GetDirectoryName(Path.GetDirectoryName(caller)) ?? "", name);

    private static byte[] HashOf(params string[] folders)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var code = folders.SelectMany(static folder => Directory.GetFiles(FolderOf(folder), "*.cs"));
        // Where recordings lie changes no sound.
        foreach (var file in code.Order(StringComparer.Ordinal))
            if (Path.GetFileName(file) != $"{nameof(Recordings)}.cs") hash.AppendData(File.ReadAllBytes(file));
        return hash.GetHashAndReset();
    }
}
