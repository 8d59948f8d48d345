using System;
using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>Packets that are made up but not yet written: the books must know first how often each entry comes.</summary>
internal sealed class Draft
{
    private const int Plain = 255;

    private readonly CodeBook[] books;
    private readonly List<(byte Book, ushort Entry)> entries;
    private readonly List<(int End, long Frame)> packets = [];

    /// <param name="expected">About so many entries will come.</param>
    public Draft(CodeBook[] books, int expected)
    {
        entries = new List<(byte, ushort)>(expected);
        this.books = books;
        for (var i = 0; i < books.Length; i++) books[i].Number = i;
    }

    /// <summary>A number as it is, in so many bits.</summary>
    public void Add(int value, int bits) => entries.Add(((byte)(Plain - bits), (ushort)value));

    public void Add(int value, CodeBook book)
    {
        book.Count(value);
        entries.Add(((byte)book.Number, (ushort)value));
    }

    public void EndPacket(long frame) => packets.Add((entries.Count, frame));

    public void Write(OggWriter file, BitWriter bits)
    {
        var at = 0;
        foreach (var (end, frame) in packets)
        {
            for (; at < end; at++)
            {
                var (book, entry) = entries[at];
                if (book < books.Length) books[book].Write(bits, entry);
                else bits.Write(entry, Plain - book);
            }

            file.Add(bits.Take(), frame);
        }
    }
}
