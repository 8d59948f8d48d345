using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using QuenbyCore.State;

/// <summary>One part of a save: the blocks of many things one behind the other, and a table that tells where each one lies.</summary>
public sealed class SaveChunk : IDisposable
{
    /// <summary>What the form of a stored chunk can hold. More of it would shift everything behind.</summary>
    public const int MostBytes = ushort.MaxValue;

    // Sorted, since the stored table is.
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

    /// <summary>Of the content: upgrades raise it step by step. -1 for a chunk that one of them has dropped.</summary>
    public int Version { get; set; }

    /// <summary>Counts the changes of the content, so that who keeps a copy knows whether it is old.</summary>
    public uint InstanceDataVersion { get; private set; }

    public MemoryStream MemoryStream { get; }

    /// <summary>All entries by their identifiers. One without bytes fills a gap between stored numbers.</summary>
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

    /// <summary>Its bytes stay until the chunk is written anew, and nobody finds them.</summary>
    internal void Remove(short identifier)
    {
        if (idToLimit.Remove(identifier)) InstanceDataVersion++;
    }

    /// <summary>A block has been written anew: those behind it have moved by the difference.</summary>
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

    /// <summary>The empty buffer, to be filled anew.</summary>
    public MemoryStream GetWriteMemoryStream()
    {
        Clear();
        InstanceDataVersion++;
        return MemoryStream;
    }

    /// <summary>Takes over everything that another chunk holds.</summary>
    public void SetChunkData(SaveChunk other)
    {
        GetWriteMemoryStream();
        foreach (var (identifier, limit) in other.idToLimit) idToLimit.Add(identifier, limit);
        other.MemoryStream.WriteTo(MemoryStream);
    }

    public void ResetPosition() => MemoryStream.Position = 0;

    /// <summary>
    /// Id, version, table and data. Numbers below zero stand with their limits; of the others only the first does, and the rest
    /// follow without a gap.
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
            throw new InvalidDataException($"Chunk {Id} has {MemoryStream.Length} bytes, and {MostBytes} at most can be stored.");
        writer.Write((ushort)MemoryStream.Length);
        MemoryStream.WriteTo(writer.BaseStream);
    }

    /// <summary>Raises an <see cref="InvalidDataException"/> or <see cref="EndOfStreamException"/> for what
    /// was never written like that.</summary>
    public static SaveChunk Read(BinaryReader reader)
    {
        var id = (SaveChunkId)reader.ReadSByte();
        var version = reader.ReadInt32();
        int count = reader.ReadUInt16();
        // Before any room is made for them.
        if ((long)count * StateLimitSize > reader.BaseStream.Length - reader.BaseStream.Position) throw new EndOfStreamException();

        var limits = new SortedList<short, StateLimit>(count);
        short? last = null;
        for (; count > 0; count--)
        {
            if (last == short.MaxValue) throw new InvalidDataException($"Chunk {id} has more blocks than there are numbers.");
            var identifier = last is { } previous ? (short)(previous + 1) : reader.ReadInt16();
            if (identifier >= 0) last = identifier;
            if (!limits.TryAdd(identifier, StateLimit.Read(reader)))
                throw new InvalidDataException($"Chunk {id} has two blocks with the number {identifier}.");
        }

        var data = new byte[reader.ReadUInt16()];
        reader.BaseStream.ReadExactly(data);
        foreach (var limit in limits.Values)
            if (limit.count > MostBytes || (long)limit.index + limit.count > data.Length)
                throw new InvalidDataException($"Chunk {id} has a block beyond its end.");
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
