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
/// Cache of synthesized music and effects, because synthesis takes as long as building all other content. Music is only synthesized again
/// if a note or an instrument has changed, an effect only if its description has changed.
/// </summary>
internal static class Recordings
{
    private const string Extension = ".sound";

    private static readonly Lazy<(string Shelf, byte[] Band)?> Studio = new(static () => Find());

    /// <summary>
    /// Hash of the source code of all effects that are written in C#. Used in their cache keys, because these effects have no description.
    /// </summary>
    public static string EffectsInCode { get; } = Directory.Exists(FolderOf("effects")) ? Convert.ToHexStringLower(HashOf("effects")) : "";

    /// <param name="score">The notes or the description of the sound. If they change, the sound is synthesized again.</param>
    public static AudioClip[] Recall(string name, string score, Func<AudioClip[]> play)
    {
        // Without the source code, no cache key can be calculated, so everything is synthesized.
        if (Studio.Value is not var (shelf, band)) return play();
        var take = Convert.ToHexStringLower(SHA256.HashData([.. band, .. Encoding.UTF8.GetBytes(score)]))[..16];
        var folder = Path.Combine(shelf, $"{name}-{take}");
        if (!Directory.Exists(folder)) Keep(play(), folder, Directory.Exists(shelf) ? Directory.GetDirectories(shelf, $"{name}-*") : []);
        return [.. Directory.GetFiles(folder).Order(StringComparer.Ordinal)
            .Select(static file => AudioClip.Decode(Path.GetFileNameWithoutExtension(file).Split(' ', 2)[1], File.ReadAllBytes(file),
                Extension))];
    }

    /// <summary>
    /// Synthesizes several sounds in parallel. The calling thread takes part, because all other threads can be busy with music.
    /// </summary>
    public static TSound[] PlayAll<TNotes, TSound>(IEnumerable<TNotes> all, Func<TNotes, TSound> play)
    {
        var notes = all.ToArray();
        var played = new TSound[notes.Length];
        Parallel.For(0, notes.Length, i => played[i] = play(notes[i]));
        return played;
    }

    /// <summary>
    /// Writes the files to a temporary folder, which is then renamed, so that an interrupted recording is never used and two processes can
    /// record at the same time.
    /// </summary>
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
        // The hash includes the file format, so that a new format leads to new recordings.
        var form = new AudioClip("Probe", [0f, 0.5f], 1, Tape.Rate).Encode();
        return (Path.GetFullPath(FolderOf("../../obj/Recordings")), [.. HashOf("instruments", "making", "music", "packing"),
            .. SHA256.HashData(form)]);
    }

    /// <summary>Returns the path of a folder that is next to this source file's folder.</summary>
    private static string FolderOf(string name, [CallerFilePath] string caller = "") =>
        Path.Combine(Path.GetDirectoryName(Path.GetDirectoryName(caller)) ?? "", name);

    private static byte[] HashOf(params string[] folders)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var code = folders.SelectMany(static folder => Directory.GetFiles(FolderOf(folder), "*.cs"));
        // This file isn't included in the hash, because it doesn't affect the sound.
        foreach (var file in code.Order(StringComparer.Ordinal))
            if (Path.GetFileName(file) != $"{nameof(Recordings)}.cs") hash.AppendData(File.ReadAllBytes(file));
        return hash.GetHashAndReset();
    }
}
