/*
 * Builds the paths of settings and saves below the persistent data path and does the file work on
 * them. A game's settings lie directly in its folder, its saves in a subfolder. The methods for
 * settings and saves resolve a path and build on the general file methods, which run their file
 * access through Try. Try logs I/O, access and path errors and returns false; other exceptions
 * reach the caller. Writing replaces whole files, either on closing a WholeFileStream or directly
 * with WholeFile.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.IO;
using System.Linq;
using System.Text;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Locates, reads and writes the files of saves and settings. Failures are logged, and the result is false or null.</summary>
public static class PersistenceFileUtility
{
    public const string GAME_FOLDER = "My Games";
    public const string SAVE_FOLDER = "Saves";
    public static readonly Encoding STRING_ENCODING = Encoding.UTF8;

    public static string GetConfigPath(string game, string file) =>
        CombinePaths(PersistenceManager.PersistentDataPath, GAME_FOLDER, game, file);
    public static string GetSaveGamesPath(string game) =>
        CombinePaths(PersistenceManager.PersistentDataPath, GAME_FOLDER, game, SAVE_FOLDER);
    public static string GetSaveGamePath(string game, string file) => CombinePaths(GetSaveGamesPath(game), file);
    /// <summary>
    /// Parts after the first must be relative, since Path.Combine drops everything before a rooted
    /// part.
    /// </summary>
    public static string CombinePaths(params string[] parts) => Path.Combine(parts);

    /// <summary>Returns an empty stream if the file doesn't exist.</summary>
    public static bool TryGetConfigReadStream(string game, string file, [NotNullWhen(true)] out Stream? stream)
    {
        var path = GetConfigPath(game, file);
        if (File.Exists(path)) return TryGetFileReadStream(path, out stream);
        stream = new MemoryStream();
        return true;
    }

    public static bool TryGetConfigWriteStream(string game, string file, [NotNullWhen(true)] out Stream? stream) =>
        TryGetFileWriteStream(GetConfigPath(game, file), out stream);

    /// <summary>
    /// A missing file counts as success with empty text; text is null only on failure.
    /// </summary>
    public static bool TryReadConfig(string game, string file, out string? text)
    {
        text = null;
        if (!TryGetConfigReadStream(game, file, out var stream)) return false;
        // A lambda can't capture an out parameter, so the result goes through a local variable, as
        // in TryGetDirectoryFileNames and TryGetFileReadStream.
        string? read = null;
        var succeeded = Try("Error reading config", () =>
        {
            using var reader = new StreamReader(stream, STRING_ENCODING);
            read = reader.ReadToEnd();
        });
        text = read;
        return succeeded;
    }

    public static bool DeleteConfig(string game, string file) => DeleteFile(GetConfigPath(game, file));
    public static bool SaveGameExists(string game, string file) => File.Exists(GetSaveGamePath(game, file));
    public static bool TryGetSaveGameReadStream(string game, string file, [NotNullWhen(true)] out Stream? stream) =>
        TryGetFileReadStream(GetSaveGamePath(game, file), out stream);
    public static bool TryGetSaveGameWriteStream(string game, string file, [NotNullWhen(true)] out Stream? stream) =>
        TryGetFileWriteStream(GetSaveGamePath(game, file), out stream);

    public static bool TryGetSaveGameNames(string game, string pattern, [NotNullWhen(true)] out string[]? names)
    {
        names = TryGetDirectoryFileNames(GetSaveGamesPath(game), pattern, out var paths)
            ? Array.ConvertAll(paths, static path => Path.GetFileName(path)) : null;
        return names is not null;
    }

    /// <summary>Returns the matching files in a folder, sorted by name. The array is empty if the folder doesn't exist.</summary>
    public static bool TryGetDirectoryFileNames(string directory, string searchPattern, [NotNullWhen(true)] out string[]? filePaths)
    {
        // Stays null if Try catches an error, which separates a failure from an empty folder. The
        // ordinal order below puts "Save10" before "Save2" and capitals before small letters.
        string[]? found = null;
        Try($"Could not access directory {directory}", () => found = Directory.Exists(directory)
            ? [.. Directory.GetFiles(directory, searchPattern).Order(StringComparer.Ordinal)] : []);
        filePaths = found;
        return found is not null;
    }

    public static bool TryGetFileReadStream(string path, [NotNullWhen(true)] out Stream? stream)
    {
        Stream? opened = null;
        // A missing file gives false without a log entry; a file that exists but can't be opened
        // is logged.
        if (File.Exists(path)) Try($"Could not open file {path}", () => opened = File.OpenRead(path));
        stream = opened;
        return opened is not null;
    }

    /// <summary>The file is replaced when the stream is closed.</summary>
    public static bool TryGetFileWriteStream(string path, [NotNullWhen(true)] out Stream? stream)
    {
        // Nothing is opened yet, as the content collects in memory. True therefore only means that
        // the folder is there, and write errors appear when the stream is closed, outside of Try.
        stream = EnsureDirectoryExists(path) ? new WholeFileStream(path) : null;
        return stream is not null;
    }

    /// <summary>
    /// GetBytes adds no byte order mark, unlike a StreamWriter with the same encoding.
    /// </summary>
    public static bool WriteSaveGame(string game, string file, string text) => WriteSaveGame(game, file, STRING_ENCODING.GetBytes(text));
    public static bool WriteSaveGame(string game, string file, byte[] bytes) => WriteSaveGame(game, file, new MemoryStream(bytes));
    public static bool WriteSaveGame(string game, string file, Stream stream) => Write(GetSaveGamePath(game, file), stream);

    /// <summary>Writes a stream from its current position to a file. If the stream is at its end, the file becomes empty.</summary>
    public static bool Write(string path, Stream stream) => EnsureDirectoryExists(path) && Try($"Could not write file to path {path}", () =>
    {
        using var content = new MemoryStream();
        PersistenceUtility.CopyStream(stream, content);
        // GetBuffer returns the whole internal array, whose unused rest mustn't reach the file, so
        // the span ends at Length.
        WholeFile.Write(path, content.GetBuffer().AsSpan(0, (int)content.Length));
    });

    /// <summary>
    /// Takes the path of a file and creates its parent folder. A path without a folder part, such
    /// as "a.sav", needs none and gives true.
    /// </summary>
    public static bool EnsureDirectoryExists(string path) =>
        Path.GetDirectoryName(path) is not { Length: > 0 } folder
            || Try($"Could not create directory {folder}", () => Directory.CreateDirectory(folder));
    public static bool DeleteSave(string game, string file) => DeleteFile(GetSaveGamePath(game, file));

    /// <summary>
    /// DeleteSave stands before &amp;&amp; so that it runs for every name, even after a failure:
    /// true, false, true gives false, but all three were tried. If no file matches, the result is
    /// true.
    /// </summary>
    public static bool DeleteSaves(string game, string pattern) =>
        TryGetSaveGameNames(game, pattern, out var names) && names.Aggregate(true, (all, name) => DeleteSave(game, name) && all);

    /// <summary>
    /// A missing file gives false without a log entry.
    /// </summary>
    public static bool DeleteFile(string path) => File.Exists(path) && Try($"Could not delete file {path}", () => File.Delete(path));

    private static bool Try(string message, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            EngineLog.Error($"[PersistenceFileUtility] {message}: {error.Message}");
            return false;
        }
    }
}
