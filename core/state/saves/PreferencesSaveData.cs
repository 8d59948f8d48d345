using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>
/// Stores save games in the preferences file: each one as text under its identifier, and a table of all headers. All operations run on a
/// worker thread, because encoding and writing a large save would delay a frame.
/// </summary>
/// <param name="prefix">Prefix of all preference keys of this storage.</param>
public class PreferencesSaveData(string gameName, int version, string prefix = "") : SaveData(gameName, version)
{
    public const string HEADERS = "SaveDataHeaders";

    /// <summary>The stored text of each save game that has been loaded or saved since the start, by identifier.</summary>
    private readonly ConcurrentDictionary<string, string> known = new();

    private volatile bool isHeld;
    private volatile bool isOpenElsewhere;
    private volatile string? writeError;

    /// <summary>Whether this running copy of the game has claimed the save games. It keeps them until it ends.</summary>
    private bool isClaimed;

    public override string Name => "PreferencesGameData";
    public override bool IsHeld => isHeld;
    public override bool IsOpenElsewhere => isOpenElsewhere;
    public override string? WriteError => writeError;

    public override AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream) =>
        BesideGame(() => SaveOverwrite(header, stream));
    public override AsyncResult<MemoryStream> LoadAsync(string identifier) => BesideGame(() => Load(identifier));
    public override AsyncResult<bool> DeleteAsync(string identifier) => BesideGame(() => Delete(identifier));
    public override AsyncResult<bool> DeleteAllAsync(string? user = null) => BesideGame(() => DeleteAll(user));
    public override AsyncResult<SaveDataHeader> GetHeaderAsync(string identifier) =>
        BesideGame(() => LoadHeaders().GetValueOrDefault(identifier));
    public override AsyncResult<SaveDataHeader[]> GetHeadersAsync(string? user) => BesideGame(() => GetHeaders(user));

    /// <summary>Also returns true if a damaged preferences file has been renamed, because it may have contained the save game.</summary>
    public override AsyncResult<bool> ExistsAsync(string identifier) =>
        BesideGame(() => Exists(identifier) || Preferences.WereDamaged);

    protected virtual bool SaveOverwrite(SaveDataHeader header, MemoryStream stream)
    {
        try
        {
            // The save and its header are written together. With the header of an older save, the game would upgrade the new save from the
            // wrong version.
            var game = Encode(stream);
            // Files that the disk can't read may contain the player's own game. He has confirmed that a new one replaces it, but not that
            // another storage does, such as that of a level started from the command line. Only those have a prefix.
            Preferences.Change(() =>
            {
                var headers = LoadOwnHeaders();
                KeepUnknown(header.Identifier!);
                headers[header.Identifier!] = header;
                var table = EncodeHeaders(headers.Values);
                Preferences.SetText(prefix + header.Identifier!, game);
                known[header.Identifier!] = game;
                Preferences.SetText(prefix + HEADERS, table);
            }, replacesUnreadable: prefix.Length == 0);
            writeError = null;
            return true;
        }
        catch (Exception error)
        {
            writeError = error.Message;
            LogSaveError(error);
            return false;
        }
    }

    protected virtual MemoryStream? Load(string identifier)
    {
        if (!Exists(identifier)) return null;
        try
        {
            var game = Preferences.GetText(prefix + identifier)!;
            var stream = Decode(game);
            known[identifier] = game;
            return stream;
        }
        catch (FormatException error)
        {
            LogLoadError(error);
            return null;
        }
    }

    /// <summary>
    /// Copies an existing save to another key before it is overwritten, unless it has been loaded or saved since the start. It may be
    /// unreadable, or on a disk that was locked or not connected when the game started. There is only one copy: that of the longest story.
    /// </summary>
    private void KeepUnknown(string identifier)
    {
        if (Preferences.GetText(prefix + identifier, null) is not { } game || game == known.GetValueOrDefault(identifier)) return;
        var copy = prefix + identifier + "-unreadable";
        if (game.Length > Preferences.GetText(copy)!.Length) Preferences.SetText(copy, game);
    }

    protected virtual bool Delete(string identifier) => Delete(headers => headers.ContainsKey(identifier) ? [identifier] : []) > 0;

    protected virtual bool DeleteAll(string? user)
    {
        Delete(headers => [.. OfUser(headers, user).Select(static header => header.Identifier!)]);
        return true;
    }

    protected virtual SaveDataHeader[] GetHeaders(string? user) => OfUser(LoadHeaders(), user);

    /// <summary>Returns whether the save game exists, even if its header is missing.</summary>
    protected virtual bool Exists(string identifier) => Preferences.AreKnown() && Preferences.Has(prefix + identifier);

    /// <summary>Encodes the complete contents, independent of the stream's position.</summary>
    protected static string Encode(MemoryStream stream) =>
        stream.TryGetBuffer(out var bytes) ? Convert.ToBase64String(bytes) : Convert.ToBase64String(stream.ToArray());

    protected static MemoryStream Decode(string text)
    {
        var bytes = Convert.FromBase64String(text);
        return new MemoryStream(bytes, 0, bytes.Length, writable: true, publiclyVisible: true);
    }

    /// <summary>
    /// Loads the headers of the save games for a caller that is about to change the save games. Throws an <see cref="IOException"/> while
    /// another running copy of the game uses them.
    /// </summary>
    private Dictionary<string, SaveDataHeader> LoadOwnHeaders()
    {
        var headers = LoadHeaders();
        return isOpenElsewhere ? throw new IOException("The saved games are in use by another running copy of the game.") : headers;
    }

    private Dictionary<string, SaveDataHeader> LoadHeaders()
    {
        var headers = new Dictionary<string, SaveDataHeader>();
        isOpenElsewhere = !SoleUse.TryClaim(prefix + "games");
        // The preferences are read again, because another copy of the game may have changed them since this one started.
        if (!isClaimed && !isOpenElsewhere) isClaimed = Preferences.Refresh();
        isHeld = !isClaimed;
        if (!Preferences.Has(prefix + HEADERS)) return headers;
        try
        {
            using var reader = new BinaryReader(Decode(Preferences.GetText(prefix + HEADERS)!), Encoding.UTF8);
            for (var count = reader.ReadInt32(); count > 0; count--)
            {
                // After a damaged header the remaining ones can't be located, and the count may be wrong, too.
                if (!SaveDataHeader.TryRead(reader, out var header))
                {
                    LogLoadHeaderError();
                    break;
                }

                headers[header.Identifier!] = header;
            }
        }
        catch (Exception error) when (error is FormatException or IOException)
        {
            LogLoadHeaderError();
        }

        return headers;
    }

    private SaveDataHeader[] OfUser(Dictionary<string, SaveDataHeader> headers, string? user)
    {
        user ??= DefaultUser;
        return [.. headers.Values.Where(header => header.User == user)];
    }

    private int Delete(Func<Dictionary<string, SaveDataHeader>, string[]> choose)
    {
        var deleted = 0;
        Preferences.Change(() =>
        {
            var headers = LoadOwnHeaders();
            foreach (var identifier in choose(headers))
            {
                headers.Remove(identifier);
                Preferences.Delete(prefix + identifier);
                deleted++;
            }

            if (deleted > 0) Preferences.SetText(prefix + HEADERS, EncodeHeaders(headers.Values));
        });
        return deleted;
    }

    private static string EncodeHeaders(ICollection<SaveDataHeader> headers)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(headers.Count);
        foreach (var header in headers) header.Write(stream);
        return Encode(stream);
    }

    private static SemaphoreAsyncResult<T> BesideGame<T>(Func<T?> work) =>
        GameLoop.Host.WorksInBackground ? SemaphoreAsyncResult<T>.Run(work) : SemaphoreAsyncResult<T>.RunMainThread(work);
}
