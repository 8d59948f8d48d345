using System;
using System.Collections.Generic;
using System.IO;
using System.Threading.Tasks;

namespace Engine;

/// <summary>Opens bundles from the data folder that is shipped with the program.</summary>
public static class PackagedData
{
    // Bundles that are open or being opened, so that each one is loaded only once.
    private static readonly Dictionary<string, Task<Bundle?>> Bundles = new(StringComparer.OrdinalIgnoreCase);

    static PackagedData() => CleanStart.Register(static () =>
    {
        Bundles.Clear();
        Folder = DefaultFolder;
    });

    /// <summary>The folder "Data" next to the program.</summary>
    public static string DefaultFolder => Path.Combine(AppContext.BaseDirectory, "Data");

    public static string Folder { get; private set; } = DefaultFolder;

    /// <summary>
    /// Sets the data folder. Without an argument, the current folder is kept; initially, this is <see cref="DefaultFolder"/>.
    /// </summary>
    public static void Initialize(string? folder = null) => Folder = Path.GetFullPath(folder ?? Folder);

    public static bool FileExists(string path) => File.Exists(PathOf(path));

    /// <summary>Returns the full path of a file, or null if it doesn't exist or is outside the data folder.</summary>
    internal static string? Find(string path)
    {
        var full = Path.GetFullPath(PathOf(path));
        return full.StartsWith(Path.TrimEndingDirectorySeparator(Folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            && File.Exists(full) ? full : null;
    }

    /// <summary>
    /// Opens a bundle, or returns it if it is already open. The task completes on the main thread; its result is null if the file can't be
    /// read. A checksum of 0 isn't verified.
    /// </summary>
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
            // Discards the bundle if the game has restarted while it was being opened, and the new game hasn't requested it.
            if (Bundles.GetValueOrDefault(path) != answer.Task) return;
            // Allows another attempt to open the bundle.
            if (file is null) Bundles.Remove(path);
            answer.SetResult(file is null ? null : new Bundle(path, file));
        });
    }

    private static string PathOf(string path) => Path.Combine(Folder, path);
}
