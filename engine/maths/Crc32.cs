/*
 * Calculates the checksum byte by byte, with a table that replaces eight single-bit steps by one
 * lookup.
 */
using System;

namespace Engine;

/// <summary>Computes the common 32-bit checksum (polynomial EDB88320), for complete data or piece by piece.</summary>
public static class Crc32
{
    private static readonly uint[] Table = MakeTable();

    public static uint Compute(ReadOnlySpan<byte> data) => Append(0, data);

    /// <summary>
    /// The inversion at the end is undone at the start of the next call, so appending b to the
    /// checksum of a equals the checksum of both together.
    /// </summary>
    public static uint Append(uint checksum, ReadOnlySpan<byte> data)
    {
        var crc = ~checksum;
        foreach (var value in data) crc = Table[(byte)(crc ^ value)] ^ (crc >> 8);
        return ~crc;
    }

    private static uint[] MakeTable()
    {
        var table = new uint[256];
        for (uint i = 0; i < table.Length; i++)
        {
            var entry = i;
            for (var bit = 0; bit < 8; bit++) entry = (entry & 1) != 0 ? (entry >> 1) ^ 0xEDB88320u : entry >> 1;
            table[i] = entry;
        }

        return table;
    }
}
