using System.IO;

namespace QuenbyCore.State;

/// <summary>The position and length of one object's state within a stream.</summary>
public readonly struct StateLimit(uint index, uint count)
{
    public readonly uint index = index;
    public readonly uint count = count;

    public void Write(BinaryWriter writer)
    {
        writer.Write(index);
        writer.Write(count);
    }

    public static StateLimit Read(BinaryReader reader) => new(reader.ReadUInt32(), reader.ReadUInt32());
}
