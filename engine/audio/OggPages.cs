using System;
using System.Buffers.Binary;
using System.IO;

namespace Engine;

/// <summary>Checks Ogg files for damage, which the decoder would ignore.</summary>
public static class OggPages
{
    /// <summary>Byte offset of the checksum in a page.</summary>
    public const int ChecksumAt = 22;

    private const int HeaderSize = 27;
    private static readonly uint[] Table = MakeTable();

    public static void Check(ReadOnlySpan<byte> file)
    {
        while (file.Length > 0)
        {
            if (!file.StartsWith("OggS"u8)) throw new InvalidDataException("it is damaged");
            if (file.Length < HeaderSize || file.Length < HeaderSize + file[26]) throw new InvalidDataException("it is incomplete");
            var size = HeaderSize + file[26];
            foreach (var segment in file.Slice(HeaderSize, file[26])) size += segment;
            if (file.Length < size) throw new InvalidDataException("it is incomplete");
            if (Checksum(file[..size]) != BinaryPrimitives.ReadUInt32LittleEndian(file[ChecksumAt..]))
                throw new InvalidDataException("it is damaged");
            file = file[size..];
        }
    }

    /// <summary>Calculates the checksum of a page. The four bytes in which the page stores its checksum count as zeros.</summary>
    public static uint Checksum(ReadOnlySpan<byte> page)
    {
        var sum = 0u;
        for (var i = 0; i < page.Length; i++)
        {
            var value = i is >= ChecksumAt and < ChecksumAt + 4 ? (byte)0 : page[i];
            sum = sum << 8 ^ Table[(sum >> 24) ^ value];
        }

        return sum;
    }

    private static uint[] MakeTable()
    {
        var table = new uint[256];
        for (var i = 0u; i < 256; i++)
        {
            var sum = i << 24;
            for (var bit = 0; bit < 8; bit++) sum = (sum & 0x80000000) != 0 ? sum << 1 ^ 0x04C11DB7 : sum << 1;
            table[i] = sum;
        }

        return table;
    }
}
