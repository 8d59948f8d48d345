using System;
using System.IO;

namespace QuenbyCore.State;

/// <summary>Writes saved values to memory, from where they can be retrieved as bytes or text.</summary>
public class MemoryStreamStateWriter(MemoryStream memoryStream) : BinaryStateWriter(memoryStream)
{
    public MemoryStreamStateWriter() : this(new MemoryStream())
    {
    }

    /// <summary>Returns the complete contents, independent of the stream's position.</summary>
    public byte[] ToArray() => memoryStream.ToArray();

    public string ToBase64String() => Convert.ToBase64String(ToArray());
}
