using System.IO;

namespace QuenbyCore.State;

/// <summary>Where one object's state lies in a chunk of many.</summary>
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
