using System;
using System.Collections.Generic;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>The folder that is shipped with the program, from which bundles are opened.</summary>
public static class PackagedData
{
    // A bundle that is being opened is waited for, not opened again.
    private static readonly Dictionary<string, Task<Bundle?>> Bundles = new(StringComparer.OrdinalIgnoreCase);

    static PackagedData() => CleanStart.Register(static () =>
    {
        Bundles.Clear();
        Folder = DefaultFolder;
    });

    /// <summary>Where the builder puts content, and players find it beside the program.</summary>
    public static string DefaultFolder => Path.Combine(AppContext.BaseDirectory, "Data");

    public static string Folder { get; private set; } = DefaultFolder;

    /// <summary>Opens the reader; without a folder it stays where it is, at first beside the program.</summary>
    public static void Initialize(string? folder = null) => Folder = Path.GetFullPath(folder ?? Folder);

    public static bool FileExists(string path) => File.Exists(PathOf(path));

    /// <summary>The full path of a file; nothing when it is not there or lies outside the folder.</summary>
    internal static string? Find(string path)
    {
        var full = Path.GetFullPath(PathOf(path));
        return full.StartsWith(Path.TrimEndingDirectorySeparator(Folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            && File.Exists(full) ? full : null;
    }

    /// <summary>Answers on the main thread with the bundle, or with nothing when the file cannot be read; an open bundle is given again. A
    /// checksum of 0 is not compared.</summary>
    public static Task<Bundle?> OpenBundle(string path, uint checksum = 0)
    {
        if (Bundles.TryGetValue(path, out var known)) return known;
        var answer = new TaskCompletionSource<Bundle?>();
        Bundles.Add(path, answer.Task);
        if (GameLoop.Host.WorksInBackground) Task.Run(() => Read(path, checksum, answer));
        else Read(path, checksum, answer);
        return answer.Task;
    }

    internal static void Forget(Bundle bundle) => Bundles.Remove(bundle.Name);

    private static void Read(string path, uint checksum, TaskCompletionSource<Bundle?> answer)
    {
        BundleFile? file = null;
        try
        {
            file = BundleFile.Read(PathOf(path), checksum);
        }
        catch (Exception error)
        {
            EngineLog.Error($"The bundle {path} cannot be opened: {error.Message}");
        }

        Background.Finish(() =>
        {
            // Another game may have begun meanwhile, which has not asked for it.
            if (Bundles.GetValueOrDefault(path) != answer.Task) return;
            // What failed may be tried again.
            if (file is null) Bundles.Remove(path);
            answer.SetResult(file is null ? null : new Bundle(path, file));
        });
    }

    private static string PathOf(string path) => Path.Combine(Folder, path);
}
