using System;
using System.Globalization;
using System.IO;
using QuenbyCore.Async;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;
using QuenbyCore.State;

/// <summary>The disk is read only into an empty memory: whatever the memory holds is newer.</summary>
public sealed partial class SaveManager
{
    private Reading? reading;

    /// <summary>A save that could not be read. It is copied before anything takes its place.</summary>
    private (SaveDataHeader Header, MemoryStream Data)? unreadable;

    private bool isKeepingUnreadable;

    public AsyncResult<bool> ReadFromDisk(SaveDataHeader header) => ReadFromDisk(header.Identifier!);

    /// <summary>True when there is a game in the memory now; false when there is none on the disk, when it can't be read, or when something
    /// else has been chosen already.</summary>
    public AsyncResult<bool> ReadFromDisk(string identifier)
    {
        DropReading();
        if (HasMemory) return new InstantAsyncResult<bool>(true);
        if (SceneManager.IsLeavingMenu) return new InstantAsyncResult<bool>(false);
        reading = new Reading(identifier);
        return reading.Result;
    }

    /// <summary>The store works beside the game; each frame looks how far it has got.</summary>
    private void UpdateReading()
    {
        if (reading is not { } current || SaveData is not { } store || writeDiscAsyncResult is not null) return;
        current.Header ??= store.GetHeaderAsync(current.Identifier);
        if (!current.Header.IsCompleted) return;
        if (current.Header.Result is { } header)
        {
            current.Data ??= store.LoadAsync(current.Identifier);
            if (!current.Data.IsCompleted) return;
            EndReading(current.Data.Result is { } data && TryRead(header, data));
        }
        else
        {
            EndReading(false);
        }
    }

    private void EndReading(bool hasSucceeded)
    {
        var ended = reading;
        reading = null;
        ended?.Result.Complete(hasSucceeded);
    }

    /// <summary>Whoever chooses something in the menu waits no longer for an old game.</summary>
    private void DropReading() => EndReading(false);

    private bool TryRead(SaveDataHeader header, MemoryStream data)
    {
        // An upgrade may close the stream; whatever can't be read is kept as it came.
        var copy = data.TryGetBuffer(out var bytes)
            ? new MemoryStream(bytes.Array!, bytes.Offset, bytes.Count, writable: false, publiclyVisible: true)
            : new MemoryStream(data.ToArray());
        try
        {
            if (ReadDataFromStream(header, data)) return true;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException or OverflowException)
        {
            Log.ErrorNoContext("The saved game can't be read, and is kept beside the next one: {0}", error.Message);
        }

        ClearChunks();
        unreadable = (header, copy);
        return false;
    }

    /// <summary>False when an upgrade has failed. A save that is too old to be of use counts as
    /// read, and leaves the memory empty.</summary>
    private bool ReadDataFromStream(SaveDataHeader header, Stream stream)
    {
        var result = SaveUpgrader.Upgrade(header, ref stream);
        ClearChunks();
        if (result >= SaveUpgradeResult.Discarded) return result == SaveUpgradeResult.Discarded;
        SaveStream.Read(stream, idToChunk, idToBinaryChunk);
        result = SaveUpgrader.Upgrade(idToChunk);
        if (result == SaveUpgradeResult.Failed) return false;
        if (result != SaveUpgradeResult.None)
        {
            foreach (var (id, chunk) in idToChunk) idToBinaryChunk[id] = BinaryDataSaveChunk.ReadBinaryChunkFromChunk(chunk);
            PurgeOrphans();
        }

        beginning = ReadBeginning();
        return true;
    }

    /// <summary>Where the level was entered to whose beginning a restart returns.</summary>
    private SceneEntryPoint? ReadBeginning()
    {
        if (!idToChunk.ContainsKey((int)SaveChunkId.RestartScene) || !idToChunk.TryGetValue((int)SaveChunkId.RestartGlobal, out var global))
            return null;
        if (!global.TryGetValue((short)Identifier.GlobalSceneManager, out var limit) || limit.count == 0) return null;
        global.MemoryStream.Position = limit.index;
        return (SceneEntryPoint)new BinaryStateReader(global.MemoryStream).ReadInt32();
    }

    /// <summary>Begins to copy a save that could not be read, if there is one.</summary>
    private bool KeepUnreadable()
    {
        if (unreadable is not { } kept) return false;
        var identifier = string.Create(CultureInfo.InvariantCulture,
            $"{kept.Header.Identifier}-unreadable-{kept.Header.TimeCreated:yyyyMMddHHmmss}");
        writeDiscAsyncResult = SaveData!.SaveOverwriteAsync(new SaveDataHeader(identifier, kept.Header), kept.Data);
        return isKeepingUnreadable = true;
    }

    private sealed class Reading(string identifier)
    {
        public string Identifier => identifier;
        public SemaphoreAsyncResult<bool> Result { get; } = new();
        public AsyncResult<SaveDataHeader>? Header { get; set; }
        public AsyncResult<MemoryStream>? Data { get; set; }
    }
}
