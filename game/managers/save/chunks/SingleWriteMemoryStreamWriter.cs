using System;

namespace QuenbyCore.State;

/// <summary>
/// Replaces one object's data block in a chunk. The data after it is restored when the writer is disposed; until then, the chunk must not
/// be read.
/// </summary>
public sealed class SingleWriteMemoryStreamWriter : MemoryStreamStateWriter
{
    private readonly SaveChunk chunk;
    private readonly short identifier;
    private readonly StateLimit limit;
    private readonly byte[] rest;
    private bool isDisposed;

    /// <param name="forceLimit">Whether to add a data block at the end of the chunk if the object has none. If false, a missing block
    /// causes an exception.</param>
    public SingleWriteMemoryStreamWriter(SaveChunk chunk, short identifier, bool forceLimit) : base(chunk.MemoryStream)
    {
        if (!chunk.TryGetValue(identifier, out limit) && !forceLimit) throw new UnknownIdException(identifier);
        (this.chunk, this.identifier) = (chunk, identifier);
        var stream = chunk.MemoryStream;

        // An entry without bytes has no valid position, so the new data block is added at the end.
        if (limit.count == 0) limit = new StateLimit((uint)stream.Length, 0);
        rest = stream.ToArray()[(int)(limit.index + limit.count)..];
        stream.SetLength(limit.index);
        stream.Position = limit.index;
    }

    public override void Dispose()
    {
        if (isDisposed) return;
        isDisposed = true;
        var written = chunk.MemoryStream.Position - limit.index;
        chunk.ReplaceLimit(identifier, limit, written);
        if (rest.Length == 0) Log.DebugNoContext("Memory stream is bigger now");
        chunk.MemoryStream.Write(rest);
    }

    /// <summary>Thrown if the block to replace doesn't exist.</summary>
    public sealed class UnknownIdException(short id) : Exception($"The id '{id}' is not present in the savechunk");
}
