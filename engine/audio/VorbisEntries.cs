using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Finds the positions in an Ogg Vorbis file at which decoding can start with sample accuracy, because the decoder's own seeking is inexact
/// at changes between long and short blocks. Supports files with a single stream and one mode for each block size, as encoders write them.
/// </summary>
internal sealed class VorbisEntries
{
    /// <summary>Number of header packets: identification, comments and setup.</summary>
    private const int HeaderPackets = 3;

    private const int PageHeader = 27, BlockSizesAt = 28, LongestBlock = 1 << 13;

    private readonly ReadOnlyMemory<byte> file;
    private readonly List<(int Frame, int Page)> entries = [];
    private readonly int headers;

    public VorbisEntries(ReadOnlyMemory<byte> file)
    {
        this.file = file;
        int frame = 0, before = 0;
        var packets = Packets(file.Span, out headers);
        for (var i = 0; i + 1 < packets.Count; i++)
        {
            var (page, block) = packets[i];
            // Consecutive blocks overlap by half, so each new block adds a quarter of its own length plus a quarter of the previous block's
            // length.
            if (before > 0) frame += (before + block) / 4;
            before = block;
            if (page > 0 && packets[i + 1].Block >= block) entries.Add((frame, page));
        }
    }

    /// <summary>Returns the part of the file that is needed to decode a range of frames, with the headers.</summary>
    /// <param name="ahead">Number of frames in the returned data before the requested start.</param>
    public ReadOnlyMemory<byte> From(int frame, int to, out int ahead)
    {
        ahead = frame;
        var entry = entries.FindLastIndex(entry => entry.Frame <= frame);
        var after = entries.FindIndex(entry => entry.Frame >= to + LongestBlock);
        var end = after < 0 ? file.Length : entries[after].Page;
        if (entry < 0) return file[..end];
        ahead -= entries[entry].Frame;
        return (byte[])[.. file.Span[..headers], .. file.Span[entries[entry].Page..end]];
    }

    /// <summary>
    /// Returns the block size of each packet. The first packet that starts on a page also has the page's offset in the file; the others
    /// have 0.
    /// </summary>
    private static List<(int Page, int Block)> Packets(ReadOnlySpan<byte> file, out int headers)
    {
        var packets = new List<(int, int)>();
        int count = 0, shortBlock = 0, longBlock = 0;
        var goesOn = false;
        headers = 0;
        for (var page = 0; page < file.Length;)
        {
            var segments = file.Slice(page + PageHeader, file[page + PageHeader - 1]);
            var start = page + PageHeader + segments.Length;
            var at = start;
            foreach (var size in segments)
            {
                if (!goesOn)
                {
                    if (count == 0) (shortBlock, longBlock) = (1 << (file[at + BlockSizesAt] & 15), 1 << (file[at + BlockSizesAt] >> 4));
                    else if (count >= HeaderPackets) packets.Add((at == start ? page : 0, (file[at] & 2) == 0 ? shortBlock : longBlock));
                    count++;
                }

                goesOn = size == byte.MaxValue;
                at += size;
            }

            page = at;
            if (count == HeaderPackets && !goesOn) headers = page;
        }

        return packets;
    }
}
