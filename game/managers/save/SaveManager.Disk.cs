using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Persistence;

/// <summary>The disk follows the memory: one write at a time, which takes what the memory holds when it begins.</summary>
public sealed partial class SaveManager
{
    // Real seconds since the last write that have to pass, out of a fight and in one.
    private const double MINIMUM_DISK_WRITE_DELAY = 0.0;
    private const double RECOMMENDED_DISK_WRITE_DELAY = 180.0;
    private const double MINIMUM_COMBAT_DISK_WRITE_DELAY = 280.0;

    /// <summary>A snapshot and a write are never felt together.</summary>
    private const int MINIMUM_DISK_WRITE_FROM_SAVE_FRAME_DELAY = 30;

    /// <summary>Real seconds before a write that has failed is tried again.</summary>
    private const double RetryDelay = 10.0;

    /// <summary>Real seconds that the end of the program waits for the disk.</summary>
    private const float LongestFlush = 5f;

    private readonly MemoryStream dataStream = new();
    private readonly List<int> orphans = [];
    private AsyncResult<SaveData>? saveDataResult;
    private AsyncResult<bool>? writeDiscAsyncResult;
    private double latestDiskWriteTime;
    private double retryTime;
    private bool isDiskDirty;
    private bool isCollectibleDirty;
    private bool willForceFlushToDisk;

    /// <summary>Nothing while the store is still being opened.</summary>
    public SaveData? SaveData => (saveDataResult ??= PersistenceManager.SaveData) is { IsCompleted: true } ready ? ready.Result : null;

    public bool MayWriteToDisk
    {
        get
        {
            if (!isDiskDirty || Time.SinceStartPrecise < retryTime) return false;
            if (IsReady && willForceFlushToDisk) return true;
            if (Time.FrameCount - latestMemorySaveFrame <= MINIMUM_DISK_WRITE_FROM_SAVE_FRAME_DELAY) return false;
            var elapsed = Time.SinceStartPrecise - latestDiskWriteTime;
            if (elapsed <= MINIMUM_DISK_WRITE_DELAY || !IsReady) return false;
            if (isCollectibleDirty) return true;
            return elapsed > RECOMMENDED_DISK_WRITE_DELAY && (!CombatManager.InCombat || elapsed > MINIMUM_COMBAT_DISK_WRITE_DELAY);
        }
    }

    /// <summary>Has everything written soon. False when it is on the disk already; else
    /// <see cref="OnDiskWrite"/> tells how it ends.</summary>
    public bool ForceFlushToDisk()
    {
        if (isDiskDirty) willForceFlushToDisk = true;
        return isDiskDirty || writeDiscAsyncResult is not null;
    }

    private void UpdateDiskWrite()
    {
        if (diskState == SaveManagerDiskState.Initializing && SaveData is not null) diskState = SaveManagerDiskState.Ready;
        if (writeDiscAsyncResult is { IsCompleted: true } ended) EndWrite(ended.Result);
        else if (MayWriteToDisk) WriteToDisk();
    }

    private void WriteToDisk()
    {
        willForceFlushToDisk = isDiskDirty = isCollectibleDirty = false;
        latestDiskWriteTime = Time.SinceStartPrecise;
        // Nobody begins a new game by losing the old one.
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
        if (isKeepingUnreadable && hasSucceeded)
        {
            // Now its place is free.
            unreadable = null;
            isKeepingUnreadable = false;
            diskState = SaveManagerDiskState.Write;
            StoreMemory();
            return;
        }

        isKeepingUnreadable = false;
        if (!hasSucceeded)
        {
            Log.ErrorNoContext("Failed writing data to disk.");
            isDiskDirty = willForceFlushToDisk = true;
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

    /// <summary>The program ends with this frame: what is unwritten is written now, and everybody waits for it.</summary>
    private void FlushAtEnd()
    {
        Finish();
        retryTime = 0.0;
        if (!isDiskDirty || SaveData is null) return;
        WriteToDisk();
        Finish();

        void Finish()
        {
            while (writeDiscAsyncResult is { } running)
            {
                ThreadManager.ServeUntil(running, LongestFlush);
                EndWrite(running.Result);
            }
        }
    }
}
