/*
 * Reads and writes one cloud file through SteamRemoteStorage, on top of the buffering in
 * PlatformFileStream. The constructor checks that the services are initialized, then the access
 * mode, then that a file to be read exists. ReadAll fetches the content in one call on first use,
 * and WriteAll sends it in one call when the stream is closed.
 */
using System;
using System.IO;
using Engine;
using QuenbyCore.CoreEnvironment;

namespace QuenbyCore.Platforms.Steam;

/// <summary>A file in the store's cloud storage.</summary>
public sealed class SteamworksFileStream : PlatformFileStream
{
    public SteamworksFileStream(string path, FileAccess fileAccess) : base(path, fileAccess)
    {
        // Comes before the existence check, which already calls the cloud storage.
        if (!SteamworksManager.Initialized) throw new InvalidOperationException("Steamworks is not initialized");
        Require(fileAccess);
        if (fileAccess == FileAccess.Read && !FileExists(path)) throw new FileNotFoundException($"The file was not found at {path}", path);
    }

    public static bool FileExists(string path) => SteamRemoteStorage.FileExists(path);

    protected override byte[] ReadAll()
    {
        // The reported size sets both the array length and the requested count. If a file of 100
        // bytes delivers only 60, the method throws instead of returning an array that ends in 40
        // zeros.
        var bytes = new byte[SteamRemoteStorage.GetFileSize(Path)];
        var read = SteamRemoteStorage.FileRead(Path, bytes, bytes.Length);
        return read == bytes.Length ? bytes : throw new EndOfStreamException(
            $"{Path} ended too early: read {read} of {bytes.Length} bytes.");
    }

    protected override void WriteAll(byte[] bytes)
    {
        if (SteamRemoteStorage.FileWrite(Path, bytes, bytes.Length)) return;
        // Reached only when FileWrite returned false. The failure is logged and not thrown, so
        // closing the stream raises no exception for it.
        EngineLog.Error($"SteamWorksFileStream could not write {Path} ({UnitFormatter.Byte.FromBytes(bytes.Length)}) to disk");
        // The quota helps to tell from the log whether a lack of space caused the failure.
        if (SteamRemoteStorage.GetQuota(out var total, out var available))
            EngineLog.Error($"SteamWorksFileStream quota reported: {UnitFormatter.Byte.FromBytes(available)} available of "
                + $"{UnitFormatter.Byte.FromBytes(total)} total");
        else EngineLog.Error("SteamWorksFileStream could not get quota");
    }

    /// <summary>Reports whether the store's services are available. This build never starts them.</summary>
    public static class SteamworksManager
    {
        public static bool Initialized { get; set; }
    }

    /// <summary>Declares the store's cloud storage. The methods aren't implemented in this build.</summary>
    public static class SteamRemoteStorage
    {
        public static bool FileExists(string name) => throw new NotImplementedException();
        public static int GetFileSize(string name) => throw new NotImplementedException();
        public static int FileRead(string name, byte[] buffer, int bufferLength) => throw new NotImplementedException();
        public static bool FileWrite(string name, byte[] data, int dataLength) => throw new NotImplementedException();
        public static bool GetQuota(out long totalQuota, out long availableQuota) => throw new NotImplementedException();
    }
}
