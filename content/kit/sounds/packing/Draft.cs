using System;
using System.Collections.Generic;

namespace Vimbrel.Content;

/// <summary>Packets that aren't written yet, because the codebooks must first count how often each entry occurs.</summary>
internal sealed class Draft
{
    private const int Plain = 255;

    private readonly CodeBook[] books;
    private readonly List<(byte Book, ushort Entry)> entries;
    private readonly List<(int End, long Frame)> packets = [];

    /// <param name="expected">Approximate number of entries, for the initial capacity.</param>
    public Draft(CodeBook[] books, int expected)
    {
        entries = new List<(byte, ushort)>(expected);
        this.books = books;
        for (var i = 0; i < books.Length; i++) books[i].Number = i;
    }

    /// <summary>Adds a plain number with the given number of bits.</summary>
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
