/*
 * Supplies FileSystemStorage with cloud streams for FileName; a missing file gives a null read
 * stream, which avoids the exception from the stream's constructor.
 */
using System.IO;
using QuenbyCore.Persistence;

namespace QuenbyCore.Platforms.Steam;

/// <summary>Settings in the store's cloud storage.</summary>
public sealed class SteamworksStorage(string productName, DataLocality locality) : FileSystemStorage(productName, locality)
{
    protected override Stream? GetReadStream() =>
        SteamworksFileStream.FileExists(FileName) ? new SteamworksFileStream(FileName, FileAccess.Read) : null;
    protected override Stream? GetWriteStream() => new SteamworksFileStream(FileName, FileAccess.Write);
}
