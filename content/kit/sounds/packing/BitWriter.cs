using System;

namespace Vimbrel.Content;

/// <summary>Writes bits in the order of Ogg Vorbis: the lowest bit of each value and of each byte comes first.</summary>
internal sealed class BitWriter
{
    private byte[] bytes = new byte[1024];
    private int count;
    private ulong open;
    private int openBits;

    public void Write(uint value, int bits)
    {
        open |= (ulong)value << openBits;
        openBits += bits;
        while (openBits >= 8)
        {
            Push((byte)open);
            open >>= 8;
            openBits -= 8;
        }
    }

    public void Write(ReadOnlySpan<byte> text)
    {
        foreach (var letter in text) Write(letter, 8);
    }

    /// <summary>Returns everything written so far in whole bytes and starts the next packet.</summary>
    public ReadOnlySpan<byte> Take()
    {
        if (openBits > 0) Push((byte)open);
        var packet = bytes.AsSpan(0, count);
        count = 0;
        open = 0;
        openBits = 0;
        return packet;
    }

    private void Push(byte value)
    {
        if (count == bytes.Length) Array.Resize(ref bytes, count * 2);
        bytes[count++] = value;
    }
}
