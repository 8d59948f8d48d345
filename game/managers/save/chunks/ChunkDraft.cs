using System;
using Engine;
using QuenbyCore.State;

/// <summary>
/// The new version of a chunk. All data blocks are written here first, so that the saved chunk is replaced as a whole or not at all.
/// </summary>
internal sealed class ChunkDraft
{
    private readonly SaveChunk chunk = new(default, SaveUpgrader.CURRENT_VERSION);
    private readonly MemoryStreamStateWriter writer;
    private SaveChunk? previous;

    public ChunkDraft() => writer = new MemoryStreamStateWriter(chunk.MemoryStream);

    public bool Fits => chunk.MemoryStream.Length <= SaveChunk.MostBytes;
    public long Length => chunk.MemoryStream.Length;

    /// <param name="previous">The last saved version of the chunk.</param>
    public void Begin(SaveChunk? previous)
    {
        this.previous = previous;
        chunk.Clear();
    }

    /// <summary>Writes an object's data block. If this fails, the object keeps its previous block, and others aren't affected.</summary>
    public void Write<T>(short identifier, T owner, Action<T, IWriter> write) where T : class
    {
        var stream = chunk.MemoryStream;
        var start = stream.Position;
        writer.Context = owner as EngineObject;
        try
        {
            write(owner, writer);
        }
        catch (Exception error)
        {
            EngineLog.Error($"The previous saved state of {owner} is kept, because the current one can't be saved: {error}", owner);
            stream.SetLength(start);
            stream.Position = start;
            if (previous is null || !previous.TryGetValue(identifier, out var old)) return;
            stream.Write(previous.MemoryStream.GetBuffer(), (int)old.index, (int)old.count);
        }

        chunk.SetLimit(identifier, start, stream.Position - start);
    }

    /// <summary>Copies a data block from an earlier save unchanged.</summary>
    public void Keep(short identifier, byte[] block)
    {
        var start = chunk.MemoryStream.Position;
        chunk.MemoryStream.Write(block);
        chunk.SetLimit(identifier, start, block.Length);
    }

    public void CopyTo(SaveChunk target) => target.SetChunkData(chunk);
}
