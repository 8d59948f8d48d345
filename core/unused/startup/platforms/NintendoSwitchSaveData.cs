/*
 * Checks, reads, writes and lists save games as ".sav" files. The work runs inside
 * SemaphoreAsyncResult.Run, except for deletion, which returns its result directly. Streams come
 * from NintendoSwitchFileStream, and the file and directory checks go through
 * NintendoSwitchManager and PersistenceFileUtility.
 */
using System;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using QuenbyCore.Async;
using QuenbyCore.Persistence;

namespace QuenbyCore.Platforms.NintendoSwitch;

/// <summary>Save games in the console's storage. New files are numbered.</summary>
public sealed partial class NintendoSwitchSaveData(string gameName, int version) : NamedStreamSaveData(gameName, version)
{
    public const string NAME = "NintendoSwitchGameData";
    public const string EXTENSION = ".sav";
    public const string SEARCH_PATTERN = @".+\.sav$";

    [GeneratedRegex(SEARCH_PATTERN)]
    private static partial Regex identifierRegex { get; }

    public override string Name => NAME;

    /// <summary>
    /// Accepts the automatic save's identifier or a name such as "001.sav". The name ".sav" alone
    /// fails the pattern, which needs at least one character before the extension.
    /// </summary>
    public bool IsSave(string identifier) => identifier == AutoSaveIdentifier || identifierRegex.IsMatch(identifier);

    /// <summary>Always returns false, because this build lacks the console's services.</summary>
    public override AsyncResult<bool> DeleteAsync(string identifier) => new InstantAsyncResult<bool>(false);

    public override AsyncResult<bool> ExistsAsync(string identifier) => SemaphoreAsyncResult<bool>.Run(() =>
    {
        // An I/O failure is logged and then reported in the same way as a missing file.
        try
        {
            return NintendoSwitchManager.FileExists(identifier + EXTENSION);
        }
        catch (IOException)
        {
            LogError("Could not search for file");
            return false;
        }
    });

    public override AsyncResult<string> GetNewIdentifierAsync() => SemaphoreAsyncResult<string>.Run(() =>
    {
        // Null means that the listing failed, and only then does the base class supply the
        // identifier. An empty array still goes to GetFreeIdentifier.
        if (GetSaveDataIdentifiersAsync().WaitResult() is { } taken) return GetFreeIdentifier(taken);
        return base.GetNewIdentifierAsync().WaitResult() + EXTENSION;
    });

    /// <summary>Returns the first unused file name: "000.sav", "001.sav" and so on.</summary>
    internal static string GetFreeIdentifier(string[] taken)
    {
        for (var number = 0; ; number++)
        {
            // The format pads to at least three digits, so 7 gives "007.sav" and 1000 gives
            // "1000.sav".
            var identifier = $"{number:000}{EXTENSION}";
            if (!taken.Contains(identifier)) return identifier;
        }
    }

    protected override AsyncResult<Stream> TryGetSaveDataWriteStreamAsync(string identifier) =>
        SemaphoreAsyncResult<Stream>.Run(() => new NintendoSwitchFileStream(identifier + EXTENSION, FileAccess.Write));

    /// <summary>
    /// Checks first because the stream's constructor throws for a missing file, whereas this method
    /// signals it with null.
    /// </summary>
    protected override AsyncResult<Stream> TryGetSaveDataReadStreamAsync(string identifier) => SemaphoreAsyncResult<Stream>.Run(() =>
        NintendoSwitchManager.FileExists(identifier + EXTENSION)
            ? new NintendoSwitchFileStream(identifier + EXTENSION, FileAccess.Read) : null);

    /// <summary>
    /// Strips directory and extension, so "001.sav" is listed as "001". A failed listing gives
    /// null.
    /// </summary>
    protected override AsyncResult<string[]> GetSaveDataIdentifiersAsync() => SemaphoreAsyncResult<string[]>.Run(() =>
        PersistenceFileUtility.TryGetDirectoryFileNames($"{NintendoSwitchManager.MountName}:", "*" + EXTENSION, out var paths)
            ? Array.ConvertAll(paths, static path => Path.GetFileNameWithoutExtension(path))
            : null);
}
