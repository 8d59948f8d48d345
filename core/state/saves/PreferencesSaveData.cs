using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>
/// Save games among the device's preferences: each as text under its identifier, and one table of all headers. Everything
/// happens on a worker: a large game takes a frame's time to turn into text, and the disk takes what it likes.
/// </summary>
/// <param name="prefix">Begins the names of all its preferences.</param>
public class PreferencesSaveData(string gameName, int version, string prefix = "") : SaveData(gameName, version)
{
    public const string HEADERS = "SaveDataHeaders";

    private volatile bool isHeld;
    private volatile bool isOpenElsewhere;

    /// <summary>The games belong to this copy of the game until it ends.</summary>
    private bool isClaimed;

    public override string Name => "PreferencesGameData";
    public override bool IsHeld => isHeld;
    public override bool IsOpenElsewhere => isOpenElsewhere;

    public override AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream) =>
        BesideGame(() => SaveOverwrite(header, stream));
    public override AsyncResult<MemoryStream> LoadAsync(string identifier) => BesideGame(() => Load(identifier));
    public override AsyncResult<bool> DeleteAsync(string identifier) => BesideGame(() => Delete(identifier));
    public override AsyncResult<bool> DeleteAllAsync(string? user = null) => BesideGame(() => DeleteAll(user));
    public override AsyncResult<SaveDataHeader> GetHeaderAsync(string identifier) =>
        BesideGame(() => LoadHeaders().GetValueOrDefault(identifier));
    public override AsyncResult<SaveDataHeader[]> GetHeadersAsync(string? user) => BesideGame(() => GetHeaders(user));

    /// <summary>Also after a damaged file of preferences was set aside, since a game may have been in it.</summary>
    public override AsyncResult<bool> ExistsAsync(string identifier) =>
        BesideGame(() => Exists(identifier) || Preferences.WereDamaged);

    protected virtual bool SaveOverwrite(SaveDataHeader header, MemoryStream stream)
    {
        try
        {
            // Game and header reach the disk in one stroke: a game under the header of an older one would be brought up to
            // date from the wrong version.
            var game = Encode(stream);
            var wasHeld = isHeld;
            Preferences.Change(() =>
            {
                var headers = LoadOwnHeaders();
                // Nobody has seen what lies there, or can say what it is.
                if (wasHeld || !headers.ContainsKey(header.Identifier!)) KeepAside(header.Identifier!);
                headers[header.Identifier!] = header;
                var table = EncodeHeaders(headers.Values);
                Preferences.SetText(prefix + header.Identifier!, game);
                Preferences.SetText(prefix + HEADERS, table);
            });
            return true;
        }
        catch (Exception error)
        {
            LogSaveError(error);
            return false;
        }
    }

    protected virtual MemoryStream? Load(string identifier)
    {
        if (!Exists(identifier)) return null;
        try
        {
            return Decode(Preferences.GetText(prefix + identifier)!);
        }
        catch (FormatException error)
        {
            LogLoadError(error);
            KeepAside(identifier);
            return null;
        }
    }

    /// <summary>The next game takes its place.</summary>
    private void KeepAside(string identifier)
    {
        if (Preferences.GetText(prefix + identifier, null) is { } game) Preferences.SetText(prefix + identifier + "-unreadable", game);
    }

    protected virtual bool Delete(string identifier) => Delete(headers => headers.ContainsKey(identifier) ? [identifier] : []) > 0;

    /// <summary>Deletes the games of one user; those of others stay.</summary>
    protected virtual bool DeleteAll(string? user)
    {
        Delete(headers => [.. OfUser(headers, user).Select(static header => header.Identifier!)]);
        return true;
    }

    protected virtual SaveDataHeader[] GetHeaders(string? user) => OfUser(LoadHeaders(), user);

    /// <summary>Also when its header is lost.</summary>
    protected virtual bool Exists(string identifier) => Preferences.AreKnown() && Preferences.Has(prefix + identifier);

    /// <summary>The stream's whole contents, wherever its position is.</summary>
    protected static string Encode(MemoryStream stream) =>
        stream.TryGetBuffer(out var bytes) ? Convert.ToBase64String(bytes) : Convert.ToBase64String(stream.ToArray());

    protected static MemoryStream Decode(string text)
    {
        var bytes = Convert.FromBase64String(text);
        return new MemoryStream(bytes, 0, bytes.Length, writable: true, publiclyVisible: true);
    }

    /// <summary>For a change of the games, which raises an <see cref="IOException"/> while another copy of the game uses them.</summary>
    private Dictionary<string, SaveDataHeader> LoadOwnHeaders()
    {
        var headers = LoadHeaders();
        return isOpenElsewhere ? throw new IOException("Another running copy of the game uses the saved games.") : headers;
    }

    private Dictionary<string, SaveDataHeader> LoadHeaders()
    {
        var headers = new Dictionary<string, SaveDataHeader>();
        isOpenElsewhere = !SoleUse.TryClaim(prefix + "games");
        // The copy that used them until now may have saved since this one began.
        if (!isClaimed && !isOpenElsewhere) isClaimed = Preferences.Refresh();
        isHeld = !isClaimed;
        if (!Preferences.Has(prefix + HEADERS)) return headers;
        try
        {
            using var reader = new BinaryReader(Decode(Preferences.GetText(prefix + HEADERS)!), Encoding.UTF8);
            for (var count = reader.ReadInt32(); count > 0; count--)
            {
                // What follows a broken one cannot be made out, and the count itself may be wrong.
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
