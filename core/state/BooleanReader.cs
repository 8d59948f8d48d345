namespace QuenbyCore.State;

/// <summary>Reads booleans that a <see cref="BooleanWriter"/> packed; a group's byte is fetched with its first boolean.</summary>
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
