using System;

namespace QuenbyCore.State;

/// <summary>
/// Replaces one thing's block in a chunk, and puts back whatever lay behind it. Until it is disposed the chunk ends with what has been
/// written, and nobody may read it.
/// </summary>
public sealed class SingleWriteMemoryStreamWriter : MemoryStreamStateWriter
{
    private readonly SaveChunk chunk;
    private readonly short identifier;
    private readonly StateLimit limit;
    private readonly byte[] rest;
    private bool isDisposed;

    /// <param name="forceLimit">Whether a thing without a block gets one, at the end.</param>
    public SingleWriteMemoryStreamWriter(SaveChunk chunk, short identifier, bool forceLimit) : base(chunk.MemoryStream)
    {
        if (!chunk.TryGetValue(identifier, out limit) && !forceLimit) throw new UnknownIdException(identifier);
        (this.chunk, this.identifier) = (chunk, identifier);
        var stream = chunk.MemoryStream;

        // An entry without bytes only fills a gap, wherever it points to.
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

    /// <summary>Somebody wants to replace what isn't there.</summary>
    public sealed class UnknownIdException(short id) : Exception($"The id '{id}' is not present in the savechunk");
}
