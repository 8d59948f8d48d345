using System;

namespace QuenbyCore.State;

/// <summary>
/// Packs eight booleans into a byte. A byte is written only with the ninth boolean or on disposal, so dispose the writer before writing the
/// values that the flags describe.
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
