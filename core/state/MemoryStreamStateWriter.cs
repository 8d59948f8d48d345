using System;
using System.IO;

namespace QuenbyCore.State;

/// <summary>Writes saved values to memory, from where they can be taken as bytes or text.</summary>
public class MemoryStreamStateWriter(MemoryStream memoryStream) : BinaryStateWriter(memoryStream)
{
    public MemoryStreamStateWriter() : this(new MemoryStream())
    {
    }

    /// <summary>The stream's whole contents, wherever its position is.</summary>
    public byte[] ToArray() => memoryStream.ToArray();

    public string ToBase64String() => Convert.ToBase64String(ToArray());
}
