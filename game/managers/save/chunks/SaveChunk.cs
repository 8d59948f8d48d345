using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using QuenbyCore.State;

/// <summary>One part of a save. It contains the data blocks of many objects, and a table with their positions.</summary>
public sealed class SaveChunk : IDisposable
{
    /// <summary>
    /// Maximum size of a chunk's data in bytes. The stored length has only 16 bits, and a wrong length would corrupt all following data.
    /// </summary>
    public const int MostBytes = ushort.MaxValue;

    // Sorted by identifier, because the table is written to the save in this order.
    private readonly SortedList<short, StateLimit> idToLimit;

    public SaveChunk(SaveChunkId id, int version) : this(id, version, [], new MemoryStream())
    {
    }

    public SaveChunk(SaveChunkId id, int version, int capacity) : this(id, version, [], new MemoryStream(capacity))
    {
    }

    public SaveChunk(SaveChunkId id, int version, SortedList<short, StateLimit> identifierTable, MemoryStream buffer)
    {
        Id = id;
        Version = version;
        idToLimit = identifierTable;
        MemoryStream = buffer;
    }

    public SaveChunkId Id { get; }

    /// <summary>Version of the content. Upgrades increase it step by step, or set it to -1 if they discard the chunk.</summary>
    public int Version { get; set; }

    /// <summary>Number of changes to the content. Shows whether a copy is outdated.</summary>
    public uint InstanceDataVersion { get; private set; }

    public MemoryStream MemoryStream { get; }

    /// <summary>All table entries by identifier. Entries without bytes only fill gaps.</summary>
    public IEnumerable<KeyValuePair<short, StateLimit>> IdToLimit => idToLimit;

    public int LimitCount => idToLimit.Count;
    public int Capacity => MemoryStream.Capacity;
    public StateLimit this[short id] => idToLimit[id];

    public bool HasId(short id) => idToLimit.ContainsKey(id);
    public bool TryGetValue(short id, out StateLimit limit) => idToLimit.TryGetValue(id, out limit);

    public void SetLimit(short identifier, long index, long count)
    {
        if (index is < 0 or > uint.MaxValue) Log.ErrorNoContext("Index is not valid: {0}", index);
        else if (count is < 0 or > MostBytes) Log.ErrorNoContext("Count is too large: {0}", count);
        else idToLimit[identifier] = new StateLimit((uint)index, (uint)count);
    }

    /// <summary>Removes a block's table entry. Its bytes remain unused until the chunk is written again.</summary>
    internal void Remove(short identifier)
    {
        if (idToLimit.Remove(identifier)) InstanceDataVersion++;
    }

    /// <summary>Updates the table after a data block has been replaced. The following blocks move by the difference in length.</summary>
    internal void ReplaceLimit(short identifier, StateLimit old, long count)
    {
        InstanceDataVersion++;
        foreach (var (other, limit) in idToLimit.ToArray())
            if (other != identifier && limit.count > 0 && limit.index >= old.index + old.count)
                SetLimit(other, limit.index + count - old.count, limit.count);
        SetLimit(identifier, old.index, count);
    }

    public void Clear()
    {
        idToLimit.Clear();
        MemoryStream.SetLength(0);
        MemoryStream.Position = 0;
    }

    /// <summary>Clears the chunk and returns its buffer for writing.</summary>
    public MemoryStream GetWriteMemoryStream()
    {
        Clear();
        InstanceDataVersion++;
        return MemoryStream;
    }

    /// <summary>Replaces this chunk's content by a copy of another's.</summary>
    public void SetChunkData(SaveChunk other)
    {
        GetWriteMemoryStream();
        foreach (var (identifier, limit) in other.idToLimit) idToLimit.Add(identifier, limit);
        other.MemoryStream.WriteTo(MemoryStream);
    }

    public void ResetPosition() => MemoryStream.Position = 0;

    /// <summary>
    /// Writes the id, version, table and data. Table entries with negative identifiers contain them. The other entries are consecutive, so
    /// only the first of them contains its identifier.
    /// </summary>
    public void Write(BinaryWriter writer)
    {
        writer.Write((sbyte)Id);
        writer.Write(Version);
        writer.Write(checked((ushort)CountStoredLimits()));
        short? last = null;
        foreach (var (identifier, limit) in idToLimit)
        {
            if (last is { } previous)
                for (var gap = previous + 1; gap < identifier; gap++) default(StateLimit).Write(writer);
            if (last is null) writer.Write(identifier);
            if (identifier >= 0) last = identifier;
            limit.Write(writer);
        }

        if (MemoryStream.Length > MostBytes)
            throw new InvalidDataException($"The save's chunk {Id} has {MemoryStream.Length} bytes, but the maximum is {MostBytes}.");
        writer.Write((ushort)MemoryStream.Length);
        MemoryStream.WriteTo(writer.BaseStream);
    }

    /// <summary>
    /// Reads a chunk. Throws an <see cref="InvalidDataException"/> or <see cref="EndOfStreamException"/> if the data is invalid.
    /// </summary>
    public static SaveChunk Read(BinaryReader reader)
    {
        var id = (SaveChunkId)reader.ReadSByte();
        var version = reader.ReadInt32();
        int count = reader.ReadUInt16();
        // The count is first compared with the remaining data, so that a damaged count doesn't cause a huge allocation.
        if ((long)count * StateLimitSize > reader.BaseStream.Length - reader.BaseStream.Position) throw new EndOfStreamException();

        var limits = new SortedList<short, StateLimit>(count);
        short? last = null;
        for (; count > 0; count--)
        {
            if (last == short.MaxValue) throw new InvalidDataException($"The save's chunk {id} has an identifier above 32767.");
            var identifier = last is { } previous ? (short)(previous + 1) : reader.ReadInt16();
            if (identifier >= 0) last = identifier;
            if (!limits.TryAdd(identifier, StateLimit.Read(reader)))
                throw new InvalidDataException($"The save's chunk {id} contains the identifier {identifier} twice.");
        }

        var data = new byte[reader.ReadUInt16()];
        reader.BaseStream.ReadExactly(data);
        foreach (var limit in limits.Values)
            if (limit.count > MostBytes || (long)limit.index + limit.count > data.Length)
                throw new InvalidDataException($"The save's chunk {id} is incomplete: one of its blocks extends beyond its end.");
        var buffer = new MemoryStream(data.Length);
        buffer.Write(data);
        buffer.Position = 0;
        return new SaveChunk(id, version, limits, buffer);
    }

    public void Dispose() => MemoryStream.Dispose();

    private const int StateLimitSize = sizeof(uint) * 2;

    private int CountStoredLimits()
    {
        var count = 0;
        short? last = null;
        foreach (var identifier in idToLimit.Keys)
        {
            count += last is { } previous ? identifier - previous : 1;
            if (identifier >= 0) last = identifier;
        }

        return count;
    }
}
