using System;

namespace QuenbyCore.State;

/// <summary>
/// Packs booleans eight to a byte. A group's byte is written late, with its ninth boolean or on closing:
/// write all flags, close, then write the values that they announce.
/// </summary>
public struct BooleanWriter(IWriter writer) : IDisposable
{
    private int written;
    private byte pack;
    private IWriter? writer = writer;

    public readonly int ByteIndex => written % BooleanPacker.BITS_IN_BYTE;

    public void Write(bool value)
    {
        if (writer is null) return;
        if (written > 0 && ByteIndex == 0)
        {
            writer.Write(pack);
            pack = 0;
        }

        pack = BooleanPacker.Set(pack, ByteIndex, value);
        written++;
    }

    public void Close()
    {
        if (written > 0) writer?.Write(pack);
        writer = null;
    }

    public void Dispose() => Close();
}
