using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>
/// Save games among the device's preferences: each as text under its identifier, and one table of all headers.
/// Preferences belong to the main thread, so everything happens there, whoever asks.
/// </summary>
public class PreferencesSaveData(string gameName, int version) : SaveData(gameName, version)
{
    public const string HEADERS = "SaveDataHeaders";

    private Dictionary<string, SaveDataHeader>? knownHeaders;

    public override string Name => "PreferencesGameData";

    // Read when first needed: an empty table written back would lose every game.
    private Dictionary<string, SaveDataHeader> Headers => knownHeaders ??= LoadHeaders();

    public override AsyncResult<bool> Initialize() => OnMainThread(() =>
    {
        knownHeaders = LoadHeaders();
        return true;
    });

    public override AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream) => OnMainThread(() => SaveOverwrite(header, stream));
    public override AsyncResult<MemoryStream> LoadAsync(string identifier) => OnMainThread(() => Load(identifier));
    public override AsyncResult<bool> DeleteAsync(string identifier) => OnMainThread(() => Delete(identifier));
    public override AsyncResult<bool> DeleteAllAsync(string? user = null) => OnMainThread(() => DeleteAll(user));
    public override AsyncResult<SaveDataHeader> GetHeaderAsync(string identifier) => OnMainThread(() => Headers.GetValueOrDefault(identifier));
    public override AsyncResult<SaveDataHeader[]> GetHeadersAsync(string? user) => OnMainThread(() => GetHeaders(user));
    public override AsyncResult<bool> ExistsAsync(string identifier) => OnMainThread(() => Exists(identifier));

    protected virtual bool SaveOverwrite(SaveDataHeader header, MemoryStream stream)
    {
        try
        {
            // Everything that can fail comes first; then game and header reach the disk in one stroke. A game under the
            // header of an older one would be brought up to date from the wrong version.
            var game = Encode(stream);
            var others = new Dictionary<string, SaveDataHeader>(Headers) { [header.Identifier!] = header };
            var table = EncodeHeaders(others.Values);
            knownHeaders = others;
            Preferences.SetText(header.Identifier!, game);
            Preferences.SetText(HEADERS, table);
            Preferences.Flush();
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
        knownHeaders = LoadHeaders();
        if (!Exists(identifier) || !Preferences.Has(identifier)) return null;
        try
        {
            return Decode(Preferences.GetText(identifier)!);
        }
        catch (FormatException error)
        {
            LogLoadError(error);
            return null;
        }
    }

    protected virtual bool Delete(string identifier)
    {
        if (!Headers.Remove(identifier)) return false;
        Preferences.Delete(identifier);
        SaveHeaders();
        return true;
    }

    /// <summary>Deletes the games of one user; those of others stay.</summary>
    protected virtual bool DeleteAll(string? user)
    {
        foreach (var header in GetHeaders(user))
        {
            Headers.Remove(header.Identifier!);
            Preferences.Delete(header.Identifier!);
        }

        SaveHeaders();
        return true;
    }

    protected virtual SaveDataHeader[] GetHeaders(string? user)
    {
        user ??= DefaultUser;
        return [.. Headers.Values.Where(header => header.User == user)];
    }

    protected virtual bool Exists(string identifier) => Headers.ContainsKey(identifier);

    /// <summary>The stream's whole contents, wherever its position is.</summary>
    protected static string Encode(MemoryStream stream) =>
        stream.TryGetBuffer(out var bytes) ? Convert.ToBase64String(bytes) : Convert.ToBase64String(stream.ToArray());

    protected static MemoryStream Decode(string text)
    {
        var bytes = Convert.FromBase64String(text);
        return new MemoryStream(bytes, 0, bytes.Length, writable: true, publiclyVisible: true);
    }

    private Dictionary<string, SaveDataHeader> LoadHeaders()
    {
        var headers = new Dictionary<string, SaveDataHeader>();
        if (!Preferences.Has(HEADERS)) return headers;
        try
        {
            using var reader = new BinaryReader(Decode(Preferences.GetText(HEADERS)!), Encoding.UTF8);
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

    private void SaveHeaders()
    {
        Preferences.SetText(HEADERS, EncodeHeaders(Headers.Values));
        Preferences.Flush();
    }

    private static string EncodeHeaders(ICollection<SaveDataHeader> headers)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(headers.Count);
        foreach (var header in headers) header.Write(stream);
        return Encode(stream);
    }

    private static SemaphoreAsyncResult<T> OnMainThread<T>(Func<T?> work) => SemaphoreAsyncResult<T>.RunMainThread(work);
}
