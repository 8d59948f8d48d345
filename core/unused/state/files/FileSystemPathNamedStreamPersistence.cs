/*
 * Places identifiers below PathPrefix, in lower case and with one kind of directory separator.
 * PathToIdentifier reverses this for listed files.
 */
using System;
using System.IO;

namespace QuenbyCore.Persistence;

/// <summary>Stores named streams as files in one folder, with lower-case names.</summary>
public sealed class FileSystemPathNamedStreamPersistence(string pathPrefix) : FileSystemNamedStreamPersistence
{
    public string PathPrefix { get; } = Normalize(pathPrefix);

    /// <summary>
    /// Identifiers that differ only in case lead to the same file.
    /// </summary>
    protected override string IdentifierToPath(string identifier) => Normalize(Path.Combine(PathPrefix, identifier.ToLowerInvariant()));

    protected override string PathToIdentifier(string path)
    {
        path = Normalize(path);
        // The prefix may end with a separator or not, so a remaining one is trimmed: with the
        // prefix "data", "data/A.txt" becomes "a.txt". A path outside the prefix keeps its
        // folders.
        if (path.StartsWith(PathPrefix, StringComparison.OrdinalIgnoreCase))
            path = path[PathPrefix.Length..].TrimStart(Path.DirectorySeparatorChar);
        return path.ToLowerInvariant();
    }

    private static string Normalize(string path) => path.Replace(Path.AltDirectorySeparatorChar, Path.DirectorySeparatorChar);
}
