using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Persistence;

/// <summary>The disk follows the memory: one write at a time, which takes what the memory holds when it begins.</summary>
public sealed partial class SaveManager
{
    /// <summary>Real seconds after a snapshot, so that both are never felt together. Whatever ends the game then costs no more.</summary>
    private const double DiskWriteDelay = 0.5;

    /// <summary>Real seconds before a write that has failed is tried again.</summary>
    private const double RetryDelay = 10.0;

    /// <summary>Real seconds that the end of the program waits for the disk.</summary>
    private const float LongestFlush = 5f;

    /// <summary>How often it tries then. Each time the store itself waits some seconds for a program that holds the file.</summary>
    private const int LastAttempts = 2;

    private readonly MemoryStream dataStream = new();
    private readonly List<int> orphans = [];
    private AsyncResult<SaveData>? saveDataResult;
    private AsyncResult<bool>? writeDiscAsyncResult;
    private double retryTime;

    /// <summary>When the memory first held something that the disk doesn't.</summary>
    private double? unwrittenSince;

    private bool willForceFlushToDisk;

    /// <summary>Nothing while the store is still being opened.</summary>
    public SaveData? SaveData => (saveDataResult ??= PersistenceManager.SaveData) is { IsCompleted: true } ready ? ready.Result : null;

    public bool MayWriteToDisk => unwrittenSince is { } since && IsReady && Time.SinceStartPrecise >= retryTime
        && (willForceFlushToDisk || Time.SinceStartPrecise > since + DiskWriteDelay);

    /// <summary>Has everything written at once. False when it is on the disk already; else
    /// <see cref="OnDiskWrite"/> tells how it ends.</summary>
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
        if (isKeepingUnreadable && hasSucceeded) unreadable = null;
        // Now its place is free; unless the game that was to take it has been given up meanwhile.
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

    /// <summary>The program ends with this frame: what is unwritten is written now, and everybody waits for it.</summary>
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
            Application.LastWord = "Your latest progress may be lost: the disk is full, or another program keeps the saved game to itself.";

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
