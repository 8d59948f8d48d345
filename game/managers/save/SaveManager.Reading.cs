using System;
using System.Globalization;
using System.IO;
using System.Linq;
using QuenbyCore.Async;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;
using QuenbyCore.State;

/// <summary>Reads saves from disk, but only while the memory is empty, because data in memory is newer.</summary>
public sealed partial class SaveManager
{
    private Reading? reading;

    /// <summary>A save that couldn't be read. Copied before a new save replaces it.</summary>
    private (SaveDataHeader Header, MemoryStream Data)? unreadable;

    private bool isKeepingUnreadable;

    /// <summary>The reason why the last requested save can't be continued.</summary>
    public SaveTrouble Trouble { get; private set; }

    public AsyncResult<bool> ReadFromDisk(SaveDataHeader header) => ReadFromDisk(header.Identifier!);

    /// <summary>
    /// Reads a save from disk. The result is true if there is a game in memory afterwards. It is false if there is no save, the save can't
    /// be read, or the player has chosen something else meanwhile.
    /// </summary>
    public AsyncResult<bool> ReadFromDisk(string identifier)
    {
        DropReading();
        Trouble = SaveTrouble.None;
        if (HasMemory) return new InstantAsyncResult<bool>(true);
        if (SceneManager.IsLeavingMenu) return new InstantAsyncResult<bool>(false);
        reading = new Reading(identifier);
        return reading.Result;
    }

    /// <summary>Checks in each frame whether the store has finished the current step on its worker thread.</summary>
    private void UpdateReading()
    {
        if (reading is not { } current || SaveData is not { } store || writeDiscAsyncResult is not null) return;
        current.Header ??= store.GetHeaderAsync(current.Identifier);
        if (!current.Header.IsCompleted) return;
        if (store.IsHeld)
        {
            // Another program has locked the save. Reading is repeated until it is released or the player chooses something else.
            (Trouble, current.Header) = (store.IsOpenElsewhere ? SaveTrouble.OpenElsewhere : SaveTrouble.Held, null);
            return;
        }

        if (current.Header.Result is not { } header)
        {
            current.IsThere ??= store.ExistsAsync(current.Identifier);
            if (!current.IsThere.IsCompleted) return;
            // If the save exists but has no header, it can't be decoded.
            Trouble = current.IsThere.Result ? SaveTrouble.Damaged : SaveTrouble.None;
            EndReading(false);
            return;
        }

        current.Data ??= store.LoadAsync(current.Identifier);
        if (!current.Data.IsCompleted) return;
        Trouble = current.Data.Result is { } data ? Read(header, data) : SaveTrouble.Damaged;
        EndReading(Trouble == SaveTrouble.None);
    }

    private void EndReading(bool hasSucceeded)
    {
        var ended = reading;
        reading = null;
        ended?.Result.Complete(hasSucceeded);
    }

    /// <summary>Cancels the read operation, because the player has chosen something else in the menu.</summary>
    private void DropReading() => EndReading(false);

    private SaveTrouble Read(SaveDataHeader header, MemoryStream data)
    {
        // The data is copied, because an upgrade may close the stream, and a save that can't be read must be kept in its original form.
        var copy = data.TryGetBuffer(out var bytes)
            ? new MemoryStream(bytes.Array!, bytes.Offset, bytes.Count, writable: false, publiclyVisible: true)
            : new MemoryStream(data.ToArray());
        var trouble = SaveTrouble.Damaged;
        try
        {
            trouble = ReadDataFromStream(header, data);
            if (trouble == SaveTrouble.None) return trouble;
            Log.ErrorNoContext("The saved game can't be read (reason: {0}). It is kept as a separate file.", trouble);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException or OverflowException)
        {
            Log.ErrorNoContext("The saved game can't be read: {0}. It is kept as a separate file.", error.Message.TrimEnd('.'));
        }

        ClearChunks();
        unreadable = (header, copy);
        return trouble;
    }

    /// <summary>Reads a save into memory. A save that is too old counts as read, but leaves the memory empty.</summary>
    private SaveTrouble ReadDataFromStream(SaveDataHeader header, Stream stream)
    {
        if (header.Version > SaveUpgrader.CURRENT_VERSION) return SaveTrouble.TooNew;
        var result = SaveUpgrader.Upgrade(header, ref stream);
        ClearChunks();
        if (result == SaveUpgradeResult.Discarded) return SaveTrouble.None;
        if (result > SaveUpgradeResult.Discarded) return SaveTrouble.Damaged;
        SaveStream.Read(stream, idToChunk, idToBinaryChunk);
        if (idToChunk.Values.Any(static chunk => chunk.Version > SaveUpgrader.CURRENT_VERSION)) return SaveTrouble.TooNew;
        result = SaveUpgrader.Upgrade(idToChunk);
        if (result == SaveUpgradeResult.Failed) return SaveTrouble.Damaged;
        if (result != SaveUpgradeResult.None)
        {
            foreach (var (id, chunk) in idToChunk) idToBinaryChunk[id] = BinaryDataSaveChunk.ReadBinaryChunkFromChunk(chunk);
            PurgeOrphans();
        }

        beginning = ReadBeginning();
        return SaveTrouble.None;
    }

    /// <summary>
    /// Returns the entry point of the level whose initial state is stored for a restart, or null if the save has no such data.
    /// </summary>
    private SceneEntryPoint? ReadBeginning()
    {
        if (!idToChunk.ContainsKey((int)SaveChunkId.RestartScene) || !idToChunk.TryGetValue((int)SaveChunkId.RestartGlobal, out var global))
            return null;
        if (!global.TryGetValue((short)Identifier.GlobalSceneManager, out var limit) || limit.count == 0) return null;
        global.MemoryStream.Position = limit.index;
        return (SceneEntryPoint)new BinaryStateReader(global.MemoryStream).ReadInt32();
    }

    /// <summary>Starts to copy a save that couldn't be read. Returns false if there is none.</summary>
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
        public AsyncResult<bool>? IsThere { get; set; }
    }
}
