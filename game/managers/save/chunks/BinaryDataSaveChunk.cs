using System;
using System.IO;

/// <summary>
/// A serialized chunk of a save. Serialized again only after a change, because most levels haven't changed since the last save.
/// </summary>
public sealed class BinaryDataSaveChunk : IDisposable
{
    public BinaryDataSaveChunk() => Writer = new BinaryWriter(MemoryStream);

    public SaveChunkId Identifier { get; private set; }

    /// <summary>The chunk's change counter at the time of serialization.</summary>
    public uint InstanceDataVersion { get; private set; }

    public MemoryStream MemoryStream { get; } = new();
    public BinaryWriter Writer { get; }
    public int Capacity => MemoryStream.Capacity;

    public static BinaryDataSaveChunk ReadBinaryChunkFromChunk(SaveChunk chunk)
    {
        var binaryChunk = new BinaryDataSaveChunk();
        binaryChunk.WriteChunkToBinaryChunk(chunk);
        return binaryChunk;
    }

    public static void ReadChunksFromReader(BinaryReader reader, out SaveChunk chunk, out BinaryDataSaveChunk binaryChunk)
    {
        chunk = SaveChunk.Read(reader);
        binaryChunk = ReadBinaryChunkFromChunk(chunk);
    }

    public void WriteChunkToBinaryChunk(SaveChunk chunk)
    {
        Identifier = chunk.Id;
        InstanceDataVersion = chunk.InstanceDataVersion;
        MemoryStream.SetLength(0);
        chunk.Write(Writer);
    }

    public bool WriteChunkToBinaryChunkIfDirty(SaveChunk chunk)
    {
        if (chunk.InstanceDataVersion == InstanceDataVersion) return false;
        WriteChunkToBinaryChunk(chunk);
        return true;
    }

    public void WriteBinaryChunkToStream(Stream stream) => MemoryStream.WriteTo(stream);

    public void Dispose() => Writer.Dispose();
}
