namespace QuenbyCore.State;

/// <summary>
/// Reads booleans packed by a <see cref="BooleanWriter"/>. Each byte is read together with the first of its eight booleans.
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
