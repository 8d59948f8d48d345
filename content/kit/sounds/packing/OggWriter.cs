using System;
using System.Buffers.Binary;
using System.IO;
using Engine;

namespace Vimbrel.Content;

/// <summary>Writes packets to the pages of an Ogg file. Each page starts with a new packet, so that playback can start there.</summary>
internal sealed class OggWriter
{
    private const int MostSegments = 255, EnoughBytes = 4096, HeaderSize = 27;
    private const byte First = 2, Last = 4;

    private readonly MemoryStream file = new();
    private readonly MemoryStream body = new();
    private readonly byte[] segments = new byte[MostSegments];
    private int segmentCount;
    private int page;
    private long position;

    /// <param name="frame">Position in audio frames that playback has reached after this packet.</param>
    public void Add(ReadOnlySpan<byte> packet, long frame)
    {
        var needed = packet.Length / byte.MaxValue + 1;
        if (segmentCount + needed > MostSegments || body.Length >= EnoughBytes) EndPage();
        for (var i = 1; i < needed; i++) segments[segmentCount++] = byte.MaxValue;
        segments[segmentCount++] = (byte)(packet.Length % byte.MaxValue);
        body.Write(packet);
        position = frame;
    }

    public void EndPage(bool isLast = false)
    {
        var whole = new byte[HeaderSize + segmentCount + (int)body.Length];
        "OggS"u8.CopyTo(whole);
        whole[5] = (byte)((page == 0 ? First : 0) | (isLast ? Last : 0));
        BinaryPrimitives.WriteInt64LittleEndian(whole.AsSpan(6), position);
        BinaryPrimitives.WriteInt32LittleEndian(whole.AsSpan(14), 1);
        BinaryPrimitives.WriteInt32LittleEndian(whole.AsSpan(18), page++);
        whole[HeaderSize - 1] = (byte)segmentCount;
        segments.AsSpan(0, segmentCount).CopyTo(whole.AsSpan(HeaderSize));
        body.GetBuffer().AsSpan(0, (int)body.Length).CopyTo(whole.AsSpan(HeaderSize + segmentCount));
        BinaryPrimitives.WriteUInt32LittleEndian(whole.AsSpan(OggPages.ChecksumAt), OggPages.Checksum(whole));
        file.Write(whole);
        body.SetLength(0);
        segmentCount = 0;
    }

    public byte[] ToArray() => file.ToArray();
}
