using System;
using QuenbyCore.State;

/// <summary>
/// Reads and writes single objects' data blocks in older saves to repair errors. If a block is missing, its repair is skipped.
/// </summary>
internal static class SaveBlocks
{
    /// <summary>Returns a reader for a data block, or null if the chunk doesn't contain it.</summary>
    public static IReader? GetReader(SaveChunk? chunk, short id)
    {
        if (chunk is null || !chunk.TryGetValue(id, out var limit) || limit.count == 0)
        {
            Log.WarningNoContext("Part of the save can't be repaired: its chunk {0} has no data with the identifier {1}.", chunk?.Id, id);
            return null;
        }

        var bounds = new ReferenceStateLimit();
        bounds.Read(limit);
        chunk.MemoryStream.Position = limit.index;
        return new LimitedMemoryStreamReader(chunk.MemoryStream, bounds);
    }

    public static void Write(SaveChunk chunk, short id, Action<IWriter> write)
    {
        using var writer = new SingleWriteMemoryStreamWriter(chunk, id, forceLimit: false);
        write(writer);
    }
}
