/*
 * Names the save "autosave" and passes the game name and version to the base class, while each
 * storage operation throws NotImplementedException. The exception leaves the method at the call
 * itself, before an AsyncResult exists, so callers can't receive it through the result.
 */
using System;
using System.IO;
using QuenbyCore.Async;
using QuenbyCore.Persistence;

namespace QuenbyCore.Platforms.GoogleStadia;

/// <summary>Placeholder for save games of this streaming service.</summary>
public sealed class GoogleStadiaSaveData(string gameName, int version) : NamedStreamSaveData(gameName, version)
{
    public const string NAME = "autosave";

    public override string Name => NAME;

    public override AsyncResult<bool> DeleteAsync(string identifier) => throw new NotImplementedException();
    public override AsyncResult<bool> ExistsAsync(string identifier) => throw new NotImplementedException();
    protected override AsyncResult<string[]> GetSaveDataIdentifiersAsync() => throw new NotImplementedException();
    protected override AsyncResult<Stream> TryGetSaveDataReadStreamAsync(string identifier) => throw new NotImplementedException();
    protected override AsyncResult<Stream> TryGetSaveDataWriteStreamAsync(string identifier) => throw new NotImplementedException();
}
