using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Persistence;

/// <summary>Writes the game's state from memory to disk. Only one write runs at a time, with the state at its start.</summary>
public sealed partial class SaveManager
{
    /// <summary>
    /// Real seconds between a snapshot and the write to disk, so that both don't slow down the same frame. A crash loses only the changes
    /// made during this time.
    /// </summary>
    private const double DiskWriteDelay = 0.5;

    /// <summary>Real seconds before a failed write is repeated.</summary>
    private const double RetryDelay = 10.0;

    /// <summary>
    /// Number of write attempts when the program ends. In each, the store waits some seconds for other programs that lock the file.
    /// </summary>
    private const int LastAttempts = 2;

    private readonly MemoryStream dataStream = new();
    private readonly List<int> orphans = [];
    private AsyncResult<SaveData>? saveDataResult;
    private AsyncResult<bool>? writeDiscAsyncResult;
    private double retryTime;

    /// <summary>The time of the oldest change in memory that isn't on disk yet, or null.</summary>
    private double? unwrittenSince;

    private bool willForceFlushToDisk;

    /// <summary>The store with the saves, or null while it is being opened.</summary>
    public SaveData? SaveData => (saveDataResult ??= PersistenceManager.SaveData) is { IsCompleted: true } ready ? ready.Result : null;

    /// <summary>Whether the last write has failed, for example because the disk is full. It is repeated until it succeeds.</summary>
    internal bool HasWriteFailed => SaveData?.WriteError is not null;

    public bool MayWriteToDisk => unwrittenSince is { } since && IsReady && Time.SinceStartPrecise >= retryTime
        && (willForceFlushToDisk || Time.SinceStartPrecise > since + DiskWriteDelay);

    /// <summary>
    /// Requests an immediate write. Returns false if everything is on disk; otherwise <see cref="OnDiskWrite"/> reports the result.
    /// </summary>
    public bool ForceFlushToDisk()
    {
        willForceFlushToDisk = unwrittenSince is not null;
        return willForceFlushToDisk || writeDiscAsyncResult is not null;
    }

    private void UpdateDiskWrite()
    {
        if (diskState == SaveManagerDiskState.Initializing && SaveData is not null) diskState = SaveManagerDiskState.Ready;
        if (writeDiscAsyncResult is { IsCompleted: true } ended) EndWrite(ended.Result);
        else if (MayWriteToDisk) WriteToDisk();
    }

    private void WriteToDisk()
    {
        (unwrittenSince, willForceFlushToDisk) = (null, false);
        // Right after the start of a new game, the state is empty. Writing it would destroy the save of the previous game.
        if (idToChunk.Count == 0) return;
        onDiskWrite.Invoke(WriteState.IsWriting);
        diskState = SaveManagerDiskState.Write;
        if (!KeepUnreadable()) StoreMemory();
    }

    private void StoreMemory()
    {
        UpdateBinaryChunks();
        binaryMemoryState = SaveManagerBinaryMemoryState.Read;
        SaveStream.Write(idToBinaryChunk.Values, dataStream);
        writeDiscAsyncResult = SaveData!.SaveOverwriteAsync(dataStream);
    }

    private void EndWrite(bool hasSucceeded)
    {
        writeDiscAsyncResult = null;
        binaryMemoryState = SaveManagerBinaryMemoryState.Ready;
        diskState = SaveManagerDiskState.Ready;
        if (isKeepingUnreadable && hasSucceeded) unreadable = null;
        // The unreadable save has been copied, so the new game can now overwrite it. This is skipped if the player has abandoned the new
        // game meanwhile.
        if (isKeepingUnreadable && hasSucceeded && idToChunk.Count > 0)
        {
            isKeepingUnreadable = false;
            diskState = SaveManagerDiskState.Write;
            StoreMemory();
            return;
        }

        isKeepingUnreadable = false;
        if (!hasSucceeded)
        {
            Log.ErrorNoContext("Failed writing data to disk.");
            unwrittenSince ??= Time.SinceStartPrecise;
            retryTime = Time.SinceStartPrecise + RetryDelay;
        }

        onDiskWrite.Invoke(hasSucceeded ? WriteState.WriteComplete : WriteState.WriteStopped);
    }

    private void UpdateBinaryChunks()
    {
        foreach (var (id, chunk) in idToChunk)
        {
            if (idToBinaryChunk.TryGetValue(id, out var binaryChunk)) binaryChunk.WriteChunkToBinaryChunkIfDirty(chunk);
            else idToBinaryChunk.Add(id, BinaryDataSaveChunk.ReadBinaryChunkFromChunk(chunk));
        }
    }

    private void PurgeOrphans()
    {
        foreach (var id in idToBinaryChunk.Keys)
            if (!idToChunk.ContainsKey(id)) orphans.Add(id);
        foreach (var id in orphans) idToBinaryChunk.Remove(id);
        orphans.Clear();
    }

    /// <summary>
    /// Writes all remaining changes when the program ends. Waits for completion, however busy the disk is: a write that has begun can still
    /// succeed, so the player would otherwise read that his progress was lost although it wasn't.
    /// </summary>
    private void FlushAtEnd()
    {
        Finish();
        retryTime = 0.0;
        for (var i = 0; i < LastAttempts && unwrittenSince is not null && SaveData is not null; i++)
        {
            WriteToDisk();
            Finish();
        }

        if (unwrittenSince is not null)
            Application.LastWord = $"Your latest progress couldn't be saved. {SaveData?.WriteError}";

        void Finish()
        {
            while (writeDiscAsyncResult is { } running)
            {
                ThreadManager.ServeUntil(running);
                EndWrite(running.Result);
            }
        }
    }
}
