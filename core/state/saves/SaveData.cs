using System;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Async;

namespace QuenbyCore.Persistence;

/// <summary>
/// A storage for save games. All operations can be called from any thread and never throw; on failure they return false or null.
/// </summary>
public abstract class SaveData(string gameName, int version)
{
    public const string DEFAULT_USER = "default_user";
    public const string AUTOSAVE_IDENTIFIER = "autosave";

    /// <summary>The storage's name for log messages.</summary>
    public abstract string Name { get; }

    public string GameName { get; } = gameName;

    public virtual int Version => version;

    public virtual string AutoSaveIdentifier => AUTOSAVE_IDENTIFIER;
    public virtual string DefaultUser => DEFAULT_USER;

    /// <summary>Whether the last operation failed because another program has locked the storage.</summary>
    public virtual bool IsHeld => false;

    /// <summary>Whether another running copy of the game uses the save games. This copy then neither reads nor writes them.</summary>
    public virtual bool IsOpenElsewhere => false;

    /// <summary>The reason why the last save game couldn't be stored; null if there was no failure.</summary>
    public virtual string? WriteError => null;

    public virtual AsyncResult<bool> Initialize() => new InstantAsyncResult<bool>(true);

    /// <summary>Stores a save game under the header's identifier, replacing an existing one.</summary>
    public abstract AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream);

    /// <summary>Loads a save game. Returns a stream at its first byte, or null.</summary>
    public abstract AsyncResult<MemoryStream> LoadAsync(string identifier);

    public abstract AsyncResult<bool> DeleteAsync(string identifier);

    public virtual AsyncResult<bool> DeleteAllAsync(string? user = null) =>
        SemaphoreAsyncResult<bool>.Run(() => DeleteAllAsyncWork(user ?? DefaultUser));

    protected virtual bool DeleteAllAsyncWork(string user)
    {
        if (GetHeadersAsync(user).WaitResult() is not { } headers) return false;
        var deletions = headers.Select(header => DeleteAsync(header.Identifier!)).ToArray();
        return deletions.Aggregate(true, static (all, deletion) => deletion.WaitResult() && all);
    }

    public abstract AsyncResult<SaveDataHeader> GetHeaderAsync(string identifier);
    public abstract AsyncResult<SaveDataHeader[]> GetHeadersAsync(string? user);
    public abstract AsyncResult<bool> ExistsAsync(string identifier);

    public virtual AsyncResult<string> GetNewIdentifierAsync() => new InstantAsyncResult<string>(Guid.NewGuid().ToString());

    public AsyncResult<MemoryStream> LoadAsync() => LoadAsync(AutoSaveIdentifier);
    public AsyncResult<SaveDataHeader[]> GetHeadersAsync() => GetHeadersAsync(DefaultUser);

    /// <summary>The identifier defaults to that of the automatic save.</summary>
    public AsyncResult<bool> SaveOverwriteAsync(MemoryStream stream, string? identifier = null, string? name = null, string? user = null,
        string? description = null)
    {
        identifier ??= AutoSaveIdentifier;
        return SaveOverwriteAsync(MakeHeader(identifier, name, user, description), stream);
    }

    public AsyncResult<bool> SaveNewAsync(MemoryStream stream, string? name = null, string? user = null, string? description = null) =>
        SemaphoreAsyncResult<bool>.Run(() =>
            GetNewIdentifierAsync().WaitResult() is { } identifier
            && SaveOverwriteAsync(MakeHeader(identifier, name, user, description), stream).WaitResult());

    protected void Log(string format, params object?[] args) => EngineLog.Info(Format(format, args));
    protected void LogWarning(string format, params object?[] args) => EngineLog.Warning(Format(format, args));
    protected void LogError(string format, params object?[] args) => EngineLog.Error(Format(format, args));

    protected void LogSaveError(Exception? error = null) => LogFailure("Could not save data", error);
    protected void LogLoadError(Exception? error = null) => LogFailure("Could not load save game", error);
    protected void LogLoadHeaderError() => LogError("Could not load header");

    private SaveDataHeader MakeHeader(string identifier, string? name, string? user, string? description) =>
        new(identifier, name ?? identifier, GameName, user ?? DefaultUser, Version, description ?? "");

    private void LogFailure(string message, Exception? error)
    {
        if (error is null) LogError("{0}", message);
        else LogError("{0} ({1})", message, error.Message);
    }

    private string Format(string format, object?[] args) => $"[{Name}] {string.Format(CultureInfo.InvariantCulture, format, args)}";
}
