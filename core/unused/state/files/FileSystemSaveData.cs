/*
 * Keeps the save games of one game as files in its save folder, with a save's identifier being its
 * file name without the extension. The operations append the extension and run a
 * PersistenceFileUtility call through SemaphoreAsyncResult, except the making of a new identifier,
 * which finishes at once and only formats the local time. Listing removes the extension again, so
 * the identifiers it returns can be passed back to the other methods.
 */
using System;
using System.Globalization;
using System.IO;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>Stores each save game as a separate file.</summary>
public sealed class FileSystemSaveData(string gameName, int version) : NamedStreamSaveData(gameName, version)
{
    public const string NAME = "FileSystemGameData";
    public const string EXTENSION = ".sav";
    public const string SEARCH_PATTERN = "*" + EXTENSION;

    public override string Name => NAME;

    /// <summary>
    /// The result is false both for a missing file and for a failed deletion.
    /// </summary>
    public override AsyncResult<bool> DeleteAsync(string identifier) =>
        SemaphoreAsyncResult<bool>.Run(() => PersistenceFileUtility.DeleteSave(GameName, identifier + EXTENSION));

    public override AsyncResult<bool> ExistsAsync(string identifier) =>
        SemaphoreAsyncResult<bool>.Run(() => PersistenceFileUtility.SaveGameExists(GameName, identifier + EXTENSION));

    /// <summary>Returns the date and time without characters that file names can't contain.</summary>
    public override AsyncResult<string> GetNewIdentifierAsync() =>
        new InstantAsyncResult<string>(string.Join('_', DateTime.UtcNow.ToLocalTime().ToString("o", CultureInfo.InvariantCulture)
            .Split(Path.GetInvalidFileNameChars())));

    /// <summary>
    /// The file itself is written only when the returned stream is closed.
    /// </summary>
    protected override AsyncResult<Stream> TryGetSaveDataWriteStreamAsync(string identifier) =>
        SemaphoreAsyncResult<Stream>.Run(() =>
            PersistenceFileUtility.TryGetSaveGameWriteStream(GameName, identifier + EXTENSION, out var stream) ? stream : null);

    protected override AsyncResult<Stream> TryGetSaveDataReadStreamAsync(string identifier) =>
        SemaphoreAsyncResult<Stream>.Run(() =>
            PersistenceFileUtility.TryGetSaveGameReadStream(GameName, identifier + EXTENSION, out var stream) ? stream : null);

    /// <summary>
    /// A missing folder gives an empty array, an unreadable one null. Only the last extension is
    /// cut off: "a.b.sav" becomes "a.b".
    /// </summary>
    protected override AsyncResult<string[]> GetSaveDataIdentifiersAsync() => SemaphoreAsyncResult<string[]>.Run(() =>
        PersistenceFileUtility.TryGetSaveGameNames(GameName, SEARCH_PATTERN, out var names)
            ? Array.ConvertAll(names, static name => Path.GetFileNameWithoutExtension(name)) : null);
}
