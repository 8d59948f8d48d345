using System;
using System.Diagnostics.CodeAnalysis;

namespace QuenbyCore.Utility;

/// <summary>
/// Reads and writes single bits of a byte array. If the array is too short for a bit, it is enlarged, even for reading. Bit 0 is the lowest
/// bit of byte 0.
/// </summary>
public static class BitString
{
    public const int BITS_IN_BYTE = 8;

    public static bool GetBit([NotNull] ref byte[]? bytes, int index)
    {
        GetIndexes(index, out var byteIndex, out var bitIndex);
        return GetBit(GetByte(ref bytes, byteIndex), bitIndex);
    }

    public static void SetBit([NotNull] ref byte[]? bytes, int index, bool value)
    {
        GetIndexes(index, out var byteIndex, out var bitIndex);
        SetByte(ref bytes, byteIndex, SetBit(GetByte(ref bytes, byteIndex), bitIndex, value));
    }

    public static bool GetBit(byte b, int index) => (b & (1 << index)) != 0;
    public static byte SetBit(byte b, int index, bool value) => (byte)(value ? b | (1 << index) : b & ~(1 << index));

    public static byte GetByte([NotNull] ref byte[]? bytes, int index)
    {
        EnsureArray(ref bytes, index);
        return bytes[index];
    }

    public static void SetByte([NotNull] ref byte[]? bytes, int index, byte value)
    {
        EnsureArray(ref bytes, index);
        bytes[index] = value;
    }

    public static void EnsureArray([NotNull] ref byte[]? bytes, int byteIndex)
    {
        if (bytes is null || byteIndex >= bytes.Length) Array.Resize(ref bytes, Math.Max(byteIndex + 1, 0));
    }

    public static void GetIndexes(int index, out int byteIndex, out int bitIndex)
    {
        byteIndex = index / BITS_IN_BYTE;
        bitIndex = index % BITS_IN_BYTE;
    }
}
