/*
 * Walks through the nested chunks of an AVI file once, in the constructor, and notes where the
 * data of each stream lies without loading it. ReadChunks descends into lists and passes other
 * chunks to ReadChunk, which fills the streams. The order in the file matters: a "strl" list
 * starts a stream, its "strh" chunk sets streamKind, and "strf" is interpreted accordingly.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>The positions of all frames and sounds in an AVI file.</summary>
internal sealed class AviIndex
{
    private const int HeaderSize = 8;

    /// <summary>Maximum depth of nested lists. Valid files need less.</summary>
    private const int DeepestList = 6;

    private readonly FilmData data;
    private uint streamKind;

    public AviIndex(FilmData data)
    {
        this.data = data;
        ReadChunks(0, data.Length, 0);
    }

    public List<AviStream> Streams { get; } = [];

    private void ReadChunks(long from, long to, int depth)
    {
        Span<byte> header = stackalloc byte[HeaderSize + 4];
        while (from + HeaderSize <= to)
        {
            // A list has four more bytes, its type, behind the header. If fewer than 12 bytes
            // remain, they aren't read, and a list there is rejected below because its size is
            // less than 4.
            var isLast = from + header.Length > to;
            data.Read(from, isLast ? header[..HeaderSize] : header);
            var id = Id(header);
            var size = BinaryPrimitives.ReadUInt32LittleEndian(header[4..]);
            var start = from + HeaderSize;

            // A chunk must not extend beyond its parent or the file.
            if (start + size > to) throw new InvalidDataException("it is incomplete");
            if (id == Id("RIFF"u8) || id == Id("LIST"u8))
            {
                // The depth limit bounds the recursion, since a stack overflow can't be caught.
                if (size < 4 || depth == DeepestList) throw new InvalidDataException("it is damaged");
                if (Id(header[HeaderSize..]) == Id("strl"u8)) Streams.Add(new AviStream());
                ReadChunks(start + 4, start + size, depth + 1);
            }
            else
            {
                ReadChunk(id, start, (int)Math.Min(size, int.MaxValue));
            }

            // Chunks are padded to an even length: one of 5 bytes occupies 6.
            from = start + size + (size & 1);
        }
    }

    private void ReadChunk(uint id, long start, int size)
    {
        if (id == Id("strh"u8) && Streams.Count > 0)
        {
            var header = ReadSmall(start, size, 36);
            streamKind = Id(header);
            var scale = BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(20));
            // The rate is stored as a fraction, for example 30000 / 1001 for about 29.97 frames
            // per second.
            Streams[^1].Rate = scale == 0 ? 0.0 : (double)BinaryPrimitives.ReadUInt32LittleEndian(header.AsSpan(24)) / scale;
        }
        else if (id == Id("strf"u8) && Streams.Count > 0)
        {
            ReadFormat(Streams[^1], start, size);
        }
        else if (Number(id) is { } number && number < Streams.Count)
        {
            // Streams are numbered in the order of their "strl" lists, so the number is the list
            // index. Data for a stream not yet declared is ignored.
            Streams[number].Add(start, size);
        }
    }

    private void ReadFormat(AviStream stream, long start, int size)
    {
        if (streamKind == Id("vids"u8))
        {
            var format = ReadSmall(start, size, 20);
            stream.Width = BinaryPrimitives.ReadInt32LittleEndian(format.AsSpan(4));
            // A negative height only means that the rows are stored from top to bottom.
            stream.Height = Math.Abs(BinaryPrimitives.ReadInt32LittleEndian(format.AsSpan(8)));
            stream.Compression = Id(format.AsSpan(16));
        }
        else if (streamKind == Id("auds"u8))
        {
            stream.Sound = ReadSmall(start, size, 16);
        }
    }

    private byte[] ReadSmall(long start, int size, int least)
    {
        if (size < least) throw new InvalidDataException("it is damaged");
        // Callers only use fields within the first least bytes, so longer headers can be cut at
        // 64.
        var bytes = new byte[Math.Min(size, 64)];
        data.Read(start, bytes);
        return bytes;
    }

    /// <summary>Returns the stream number of a data chunk such as "00dc" or "01wb", or null for other chunks.</summary>
    private static int? Number(uint id)
    {
        // Characters below '0' wrap around to huge unsigned values, so one comparison with 10
        // rejects them too. "01wb" gives 0 and 1, thus stream 1.
        uint tens = (id & 0xFF) - '0', ones = (id >> 8 & 0xFF) - '0';
        var isData = ((char)(id >> 16 & 0xFF), (char)(id >> 24)) is ('d', 'c') or ('d', 'b') or ('w', 'b');
        return tens < 10 && ones < 10 && isData ? (int)(tens * 10 + ones) : null;
    }

    /// <summary>
    /// The first letter ends up in the lowest byte: "RIFF" becomes 0x46464952.
    /// </summary>
    public static uint Id(ReadOnlySpan<byte> letters) => BinaryPrimitives.ReadUInt32LittleEndian(letters);
}
