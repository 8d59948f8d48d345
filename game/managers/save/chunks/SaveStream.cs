using System.Collections.Generic;
using System.IO;

/// <summary>Reads and writes a complete save: the number of chunks, then the chunks.</summary>
internal static class SaveStream
{
    public static void Write(ICollection<BinaryDataSaveChunk> chunks, MemoryStream stream)
    {
        stream.SetLength(0);
        using (var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true)) writer.Write(chunks.Count);
        foreach (var chunk in chunks) chunk.WriteBinaryChunkToStream(stream);
        stream.Position = 0;
    }

    /// <summary>
    /// Throws an <see cref="IOException"/> or an <see cref="InvalidDataException"/> if the data is incomplete or invalid.
    /// </summary>
    public static void Read(Stream stream, Dictionary<int, SaveChunk> chunks, Dictionary<int, BinaryDataSaveChunk> binaryChunks)
    {
        using var reader = new BinaryReader(stream);
        for (var count = reader.ReadInt32(); count > 0; count--)
        {
            BinaryDataSaveChunk.ReadChunksFromReader(reader, out var chunk, out var binaryChunk);
            if (!chunks.TryAdd((int)chunk.Id, chunk)) throw new InvalidDataException($"The save contains the chunk {chunk.Id} twice.");
            binaryChunks.Add((int)chunk.Id, binaryChunk);
        }
    }
}
