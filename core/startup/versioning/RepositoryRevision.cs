/*
 * Describes the source state of a build for display, from a name, a version, a revision and a list
 * of changed files, each of which may be missing. The fields keep missing data as it is, and the
 * properties replace it with fixed texts when read. DecoratedRevision builds the short form, which
 * NamedDecoratedRevision puts after the name.
 */
using System;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Versioning;

/// <summary>The revision of a repository or package from which a build was made.</summary>
[Serializable]
public sealed class RepositoryRevision
{
    public const string UNKNOWN_NAME = "Unknown Repository";
    public const string UNKNOWN_VERSION = "Unknown Version";
    public const string UNKNOWN_REVISION = "Unknown Revision";

    [Serialized] private string? name;
    [Serialized] private string? version;
    [Serialized] private Revision? revision;
    [Serialized] private FileRecord[]? fileChanges;

    /// <summary>Used by deserialization.</summary>
    public RepositoryRevision()
    {
    }

    public RepositoryRevision(string? name, string? version, Revision? revision, FileRecord[]? fileChanges)
    {
        this.name = name;
        this.version = version;
        this.revision = revision;
        this.fileChanges = fileChanges;
    }

    public string Name => name.IsNullOrWhiteSpace() ? UNKNOWN_NAME : name;
    public string Version => version.IsNullOrWhiteSpace() ? UNKNOWN_VERSION : version;
    public Revision? Revision => revision;
    public FileRecord[]? FileChanges => fileChanges;
    /// <summary>
    /// A null list and an empty one both count as no changes.
    /// </summary>
    public bool HasFileChanges => fileChanges is { Length: > 0 };

    /// <summary>Text such as "R:1234 SHA:abc1234+ (2.1)". The plus means that files had uncommitted changes.</summary>
    public string DecoratedRevision
    {
        get
        {
            // Without a short identifier the whole text is the fallback, even if the version or
            // index is known.
            if (revision is null || revision.ShortIdentifier.IsNullOrWhiteSpace()) return UNKNOWN_REVISION;
            // The space belongs to the index, so the text starts directly with "SHA:" if there is
            // none. With one changed file and neither index nor version, the result is
            // "SHA:abc1234+".
            var index = revision.Index.IsNullOrWhiteSpace() ? "" : $"R:{revision.Index} ";
            var suffix = version.IsNullOrWhiteSpace() ? "" : $" ({version})";
            return $"{index}SHA:{revision.ShortIdentifier}{(HasFileChanges ? "+" : "")}{suffix}";
        }
    }

    public string NamedDecoratedRevision => $"{Name}: {DecoratedRevision}";

    /// <summary>
    /// The parts are separated by "\r\n" on every platform, and changed files aren't marked here.
    /// </summary>
    public override string ToString() => $"{Name}\r\n{Version}\r\n{revision?.ToString() ?? UNKNOWN_REVISION}";
}
