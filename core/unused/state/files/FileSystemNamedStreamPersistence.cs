/*
 * Maps identifiers to file paths and opens, finds, deletes or lists the files. The asynchronous
 * methods run their synchronous counterparts through SemaphoreAsyncResult. Opening, deleting and
 * listing take place inside Try, which logs an exception and returns null, so callers must check
 * the result instead of catching errors. Subclasses choose the location by overriding
 * IdentifierToPath and PathToIdentifier, which return their argument here.
 */
using System;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>Stores named streams as files. The names are relative paths.</summary>
public class FileSystemNamedStreamPersistence : INamedStreamPersistence
{
    public const char ESCAPE = '$';

    /// <summary>
    /// The set depends on the platform, so the same path can be escaped differently. UnescapePath
    /// doesn't need the set, because the codes are in the text.
    /// </summary>
    private static readonly char[] ESCAPE_CHARACTERS = Path.GetInvalidPathChars();

    public AsyncResult<Stream> TryGetWriteStreamAsync(string identifier, bool overwrite) =>
        SemaphoreAsyncResult<Stream>.Run(() => TryGetWriteStream(identifier, overwrite));
    public AsyncResult<Stream> TryGetReadStreamAsync(string identifier, bool createMissing) =>
        SemaphoreAsyncResult<Stream>.Run(() => TryGetReadStream(identifier, createMissing));
    public AsyncResult<bool?> TryGetExistsAsync(string identifier) => SemaphoreAsyncResult<bool?>.Run(() => TryGetExists(identifier));
    public AsyncResult<bool> TryDeleteAsync(string identifier) => SemaphoreAsyncResult<bool>.Run(() => TryDelete(identifier));

    public AsyncResult<string[]> TryGetIdentifiersAsync(string? prefix, string? postfix, StringComparison comparison) =>
        SemaphoreAsyncResult<string[]>.Run(() => TryGetIdentifiers(prefix, postfix, comparison));

    /// <summary>Opens a file for writing. If overwriting isn't allowed, an existing file is an error.</summary>
    public virtual Stream? TryGetWriteStream(string identifier, bool overwrite) =>
        Try($"Could not retrieve {identifier} write stream", () =>
    {
        var path = IdentifierToPath(identifier);
        // Create empties an existing file, while CreateNew throws if there is one, which Try turns
        // into null. The caller owns the stream and must dispose it.
        return EnsureParentDirectory(path)
            ? new FileStream(path, overwrite ? FileMode.Create : FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite) : null;
    });

    public virtual Stream? TryGetReadStream(string identifier, bool createMissing) =>
        Try($"Could not retrieve {identifier} read stream", () =>
    {
        var path = IdentifierToPath(identifier);
        // A folder is needed only if the file may be created. Without createMissing, a missing
        // file or folder makes the FileStream constructor throw, and the result is null.
        if (createMissing && !EnsureParentDirectory(path)) return null;
        return new FileStream(path, createMissing ? FileMode.OpenOrCreate : FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
    });

    public virtual bool? TryGetExists(string identifier) => File.Exists(IdentifierToPath(identifier));

    /// <summary>
    /// A missing file gives false without a log entry, because Try isn't reached.
    /// </summary>
    public virtual bool TryDelete(string identifier) => TryGetExists(identifier) == true && Try($"Could not delete {identifier}", () =>
    {
        var file = new FileInfo(IdentifierToPath(identifier));
        // Windows refuses to delete a read-only file, so the attribute is cleared first.
        if (file.IsReadOnly) file.IsReadOnly = false;
        file.Delete();
        // Any object would do here: Try reports failure as null, so success needs a reference that
        // isn't null.
        return this;
    }) is not null;

    /// <summary>Returns the names of the files in the root folder.</summary>
    public virtual string[]? TryGetIdentifiers(string? prefix, string? postfix, StringComparison comparison) =>
        Try("Could not retrieve identifiers", () =>
    {
        var paths = Directory.GetFiles(IdentifierToPath(""));
        // An empty folder gives null, as a failure does, but nothing is logged. If files exist and
        // none of them match, the result is an empty array.
        if (paths.Length == 0) return null;
        return paths.Where(path => path.StartsWith(prefix ?? "", comparison) && path.EndsWith(postfix ?? "", comparison))
            .Select(PathToIdentifier).ToArray();
    });

    /// <summary>Replaces characters that aren't allowed in paths by their character codes.</summary>
    public static string EscapePath(string path)
    {
        var escaped = new StringBuilder();
        foreach (var letter in path)
        {
            // The escape character is doubled, so "a$b" becomes "a$$b". A null character, which is
            // invalid on all platforms, becomes "$0$".
            if (letter == ESCAPE) escaped.Append(ESCAPE).Append(ESCAPE);
            else if (ESCAPE_CHARACTERS.Contains(letter)) escaped.Append(CultureInfo.InvariantCulture, $"{ESCAPE}{(int)letter}{ESCAPE}");
            else escaped.Append(letter);
        }

        return escaped.ToString();
    }

    public static string UnescapePath(string path)
    {
        // Expects text made by EscapePath. "a$$b" is split into "a", "" and "b", and "a$0$b" into
        // "a", "0" and "b". Other text between two escape characters makes int.Parse throw.
        var parts = path.Split(ESCAPE);
        // The parts with odd indices were between two escape characters. Each contains a character code, or is empty and stands for the
        // escape character itself.
        for (var i = 1; i < parts.Length; i += 2)
            parts[i] = parts[i].Length == 0 ? ESCAPE.ToString() : ((char)int.Parse(parts[i], CultureInfo.InvariantCulture)).ToString();
        return string.Concat(parts);
    }

    /// <summary>
    /// A path without a folder part needs no preparation and counts as success. CreateDirectory
    /// also succeeds if the folder already exists.
    /// </summary>
    protected virtual bool EnsureParentDirectory(string path) =>
        Path.GetDirectoryName(path) is not { Length: > 0 } folder
            || Try("Unable to create directory", () => Directory.CreateDirectory(folder)) is not null;

    /// <summary>
    /// An override must be matched by one of PathToIdentifier that reverses it, or listed
    /// identifiers won't lead back to their files.
    /// </summary>
    protected virtual string IdentifierToPath(string identifier) => identifier;
    protected virtual string PathToIdentifier(string path) => path;

    /// <summary>
    /// T is limited to classes so that null can stand for failure. The action may also return null
    /// itself, and then this method logs nothing.
    /// </summary>
    private static T? Try<T>(string message, Func<T?> action) where T : class
    {
        try
        {
            return action();
        }
        catch (Exception error)
        {
            EngineLog.Error($"{message}:\r\n{error}");
            return null;
        }
    }
}
