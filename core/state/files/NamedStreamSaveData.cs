using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;

namespace QuenbyCore.Persistence;

/// <summary>Stores each save game as one stream: the offset of the data, the header, the data, and a checksum.</summary>
public abstract class NamedStreamSaveData(string gameName, int version) : SaveData(gameName, version)
{
    public const int CRC_SIZE = sizeof(uint);

    protected abstract AsyncResult<Stream> TryGetSaveDataWriteStreamAsync(string identifier);
    protected abstract AsyncResult<Stream> TryGetSaveDataReadStreamAsync(string identifier);
    protected abstract AsyncResult<string[]> GetSaveDataIdentifiersAsync();

    public override AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream) =>
        SemaphoreAsyncResult<bool>.Run(() => SaveOverwriteAsyncWork(header, stream));

    public override AsyncResult<MemoryStream> LoadAsync(string identifier) =>
        SemaphoreAsyncResult<MemoryStream>.Run(() => TryGetSaveDataReadStreamAsync(identifier).WaitResult() is { } stream
            ? Load(stream) : null);

    public override AsyncResult<SaveDataHeader> GetHeaderAsync(string identifier) =>
        SemaphoreAsyncResult<SaveDataHeader>.Run(() => TryGetSaveDataReadStreamAsync(identifier).WaitResult() is { } stream
            ? ReadHeader(stream) : null);

    public override AsyncResult<SaveDataHeader[]> GetHeadersAsync(string? user) =>
        SemaphoreAsyncResult<SaveDataHeader[]>.Run(() => GetHeadersAsyncWorkMultiple(user ?? DefaultUser));

    protected virtual bool SaveOverwriteAsyncWork(SaveDataHeader header, Stream dataStream)
    {
        if (TryGetSaveDataWriteStreamAsync(header.Identifier!).WaitResult() is { } destination)
            return Save(header, dataStream, destination);
        LogSaveError();
        return false;
    }

    /// <summary>Reads several headers in parallel, in the order of the identifiers.</summary>
    protected virtual SaveDataHeader[]? GetHeadersAsyncWorkMultiple(string user)
    {
        if (GetSaveDataIdentifiersAsync().WaitResult() is not { } identifiers)
        {
            LogLoadHeaderError();
            return null;
        }

        var headers = new List<SaveDataHeader>();
        foreach (var batch in identifiers.Chunk(Math.Max(ThreadManager.ProcessorCount, 1) * 2))
            foreach (var reading in batch.Select(GetHeaderAsync).ToArray())
                if (reading.WaitResult() is { } header && header.User == user) headers.Add(header);
        return [.. headers];
    }

    /// <summary>
    /// Writes a save container with the data from the data stream's current position to its end, and closes the destination.
    /// </summary>
    public static bool Save(SaveDataHeader header, Stream dataStream, Stream destination)
    {
        try
        {
            using var headerStream = new MemoryStream();
            header.Write(headerStream);

            // Completed in memory first, so that an incomplete save never replaces a good one.
            var container = new MemoryStream();
            using var sum = new Crc32WriteStream(container);
            using var writer = new BinaryWriter(sum);
            writer.Write((int)headerStream.Length + sizeof(int));
            headerStream.WriteTo(sum);
            PersistenceUtility.CopyStream(dataStream, sum);
            writer.Write(sum.Value);

            container.WriteTo(destination);
            destination.Dispose();
            return true;
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
            return false;
        }
        finally
        {
            destination.Dispose();
        }
    }

    /// <summary>
    /// Checks a save container and returns a stream positioned at the start of its data, which the checksum follows. Returns null if the
    /// container is damaged.
    /// </summary>
    public static MemoryStream? Load(Stream stream)
    {
        try
        {
            var copy = new MemoryStream();
            using (stream) PersistenceUtility.CopyStream(stream, copy);
            var bytes = copy.GetBuffer().AsSpan(0, (int)copy.Length);
            if (bytes.Length < CRC_SIZE)
            {
                EngineLog.Error($"Stream did not contain CRC ({bytes.Length} bytes)");
                return null;
            }

            var computed = Crc32.Compute(bytes[..^CRC_SIZE]);
            var saved = BinaryPrimitives.ReadUInt32LittleEndian(bytes[^CRC_SIZE..]);
            if (saved != computed)
            {
                EngineLog.Error($"Stream CRC did not match [Saved: {saved:X8}] != [Data: {computed:X8}]");
                return null;
            }

            copy.Position = BinaryPrimitives.ReadInt32LittleEndian(bytes);
            return copy;
        }
        catch (Exception error)
        {
            EngineLog.Error($"Could not load data: {error}");
            return null;
        }
    }

    /// <summary>Reads only the header, without checking the data.</summary>
    public static SaveDataHeader? ReadHeader(Stream stream)
    {
        using (stream)
        {
            Span<byte> offset = stackalloc byte[sizeof(int)];
            return stream.ReadAtLeast(offset, offset.Length, throwOnEndOfStream: false) == offset.Length
                && SaveDataHeader.TryRead(stream, out var header) ? header : null;
        }
    }
}
