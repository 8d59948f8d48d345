namespace QuenbyCore.State;

/// <summary>
/// Reads booleans that a <see cref="BooleanWriter"/> has packed into bytes, eight in each. The next byte is read when its first boolean is
/// requested.
/// </summary>
public struct BooleanReader(IReader reader)
{
    private int read;
    private byte pack;

    public readonly int ByteIndex => read % BooleanPacker.BITS_IN_BYTE;

    public bool Read()
    {
        if (ByteIndex == 0) pack = reader.ReadByte();
        return BooleanPacker.Get(pack, read++ % BooleanPacker.BITS_IN_BYTE);
    }
}
